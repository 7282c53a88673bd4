import { EarlyTaps } from "@/engine/EarlyTaps";
import { Node } from "@/engine/Node";
import { CHAT_JUBAO_TYPE } from "@/core/constant/ClientEnum";
import { TimerManager } from "@/core/manager/TimerManager";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameRichText } from "@/extension/game/GameRichText";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EChatChannelType_Chat_Enum as Channel } from "@/proxy/proto/ChatProto";
import { MailProxy } from "@/proxy/proxy/MailProxy";
import { ChatModule, ChatModuleEventType, type ChatMsgEntry } from "../chat/ChatModule";
import { textFlowOf } from "../chat/chatText";
import { report } from "../chat/report";
import { translate } from "../chat/translation";
import { PlayerHeadDataComponent } from "../player/PlayerHeadDataComponent";
import { PlayerModule } from "../player/PlayerModule";
import { TittleItemComp } from "../summoner/TittleItemComp";

const SECONDS_BETWEEN_TRANSLATIONS = 5;
const FROM_EDGE = { head: 58, name: 124, bubble: 110, text: 136 };
/** Pixels: height of a bubble with one line, and maximum width. */
const BUBBLE = { oneLine: 42, widest: 440 };
/** Additional height of a title's badge, in pixels. */
const BADGE_HEIGHT = 24;

/** A message in a bubble beside the sender's head. A tap opens a menu. The player's own messages are on the right. */
@RefClass
export class GuildChatItemComp extends bind(BaseComponent<ChatMsgEntry>, {
  playerHead_node: PlayerHeadDataComponent,
  player_name_lb: GameLabel,
  player_tittle: TittleItemComp,
  content_bg: GameSprite,
  content_lb: GameRichText,
  touchArea: GameButton,
  btn_gp: Node,
  btn_jubao: GameButton,
  btn_block: GameButton,
  btn_translate: GameButton,
  translate_bg: Node,
  translate_lb: GameRichText,
}) {
  private translateDt = 0;
  private drawnEntry: ChatMsgEntry | undefined;
  private drawnTranslation = "";

  override onEnable(): void {
    const { touchArea, btn_gp, btn_jubao, btn_block, btn_translate } = this.ui;
    btn_gp.active = false;
    this.listen(touchArea, BtnEventType.OnTouchStart, () => ChatModule.Ins.dispatchEvent(ChatModuleEventType.ChatElmTouchStart, this.data));
    this.listen(ChatModule.Ins, ChatModuleEventType.ChatElmTouchStart, (_event, [entry]) => {
      if (entry !== this.data) btn_gp.active = false;
    });
    this.onPress(touchArea, () => ChatModule.Ins.dispatchEvent(ChatModuleEventType.SelectChatElm, this.data));
    this.listen(ChatModule.Ins, ChatModuleEventType.SelectChatElm, (_event, [entry]) => {
      btn_gp.active = entry === this.data && !btn_gp.active;
      // The menu covers the sender's head, which a quick second tap mustn't hit.
      if (btn_gp.active) EarlyTaps.Ins.onScreenAppeared(btn_gp);
    });
    this.onPress(btn_translate, this.onTranslate);
    // Until the translation is there, older messages may have moved this one to another row.
    this.listen(ChatModule.Ins, ChatModuleEventType.Translated, () => this.setData(this.data));
    const closeMenu = (): void => {
      btn_gp.active = false;
    };
    this.onPress(btn_jubao, () => report(CHAT_JUBAO_TYPE.Chat, this.data.info, this.sender, this.data.info.content, closeMenu));
    this.onPress(btn_block, () => MailProxy.Ins.JoinMailBlackListRequest({ blackId: this.sender.playerId }));
  }

  override setData(entry: ChatMsgEntry): void {
    super.setData(entry);
    if (entry === this.drawnEntry && entry.translated === this.drawnTranslation) return;
    this.drawnEntry = entry;
    this.drawnTranslation = entry.translated;
    const { playerHead_node, player_name_lb, player_tittle, content_bg, content_lb, touchArea, btn_gp, btn_block } = this.ui;
    const { isMine } = this;
    const side = isMine ? 1 : -1;
    const xAt = (fromEdge: number): number => side * (this.node.width / 2 - fromEdge);
    const anchor = isMine ? 1 : 0;

    playerHead_node.setData({ baseInfo: this.sender });
    playerHead_node.node.x = xAt(FROM_EDGE.head);
    player_name_lb.string = this.sender.name ?? "";
    const { titleCode = 0 } = this.sender;
    const badgeHeight = titleCode ? BADGE_HEIGHT : 0;
    Object.assign(player_name_lb.node, { anchorX: anchor, x: xAt(FROM_EDGE.name), y: -16 - badgeHeight / 2 });
    player_tittle.setCode(titleCode);
    const fromName = player_name_lb.node.width + 12 + (player_tittle.node.width * player_tittle.node.scaleX) / 2;
    Object.assign(player_tittle.node, { active: !!titleCode, x: xAt(FROM_EDGE.name + fromName), y: player_name_lb.node.y + 4 });
    content_lb.string = entry.textFlow;
    Object.assign(content_lb.node, { anchorX: anchor, x: xAt(FROM_EDGE.text) });
    const { width, height } = content_lb.node;
    content_bg.source = `chat/new_ui/bubble_${isMine ? "own" : "other"}`;
    const isWrapped = height > BUBBLE.oneLine;
    // Lines begin at the bubble's left side, however short the longest is.
    if (isMine && isWrapped) Object.assign(content_lb.node, { anchorX: 0, x: xAt(FROM_EDGE.text) - content_lb.maxWidth });
    const size = isWrapped ? { width: BUBBLE.widest, height: height + 10 } : { width: width + 40, height: BUBBLE.oneLine };
    const bubble = { anchorX: anchor, x: xAt(FROM_EDGE.bubble), y: -36 - badgeHeight, ...size };
    for (const { node } of [content_bg, touchArea]) Object.assign(node, bubble);
    content_lb.node.y = content_bg.node.y - bubble.height / 2;
    this.node.height = Math.max(112, bubble.height + 48 + badgeHeight + this.showTranslated(bubble));
    btn_gp.x = xAt(FROM_EDGE.head);
    btn_gp.active = false;
    btn_block.node.active = !isMine && entry.info.channelType !== (Channel.EChatChannelTypePrivate as number);
  }

  /** Shows the translation below the message. Returns the additional height. */
  private showTranslated(bubble: { x: number; width: number; height: number }): number {
    const { content_bg, btn_translate, translate_bg, translate_lb } = this.ui;
    const { translated, info } = this.data;
    const { y } = content_bg.node;
    // News are in the player's language already, and their content isn't text.
    const isForeign = !this.isMine && !!info.content && !info.broadcastId;
    btn_translate.node.active = ChatModule.Ins.EnableTranslate && isForeign;
    btn_translate.node.setPosition(bubble.x + bubble.width + 34, y - bubble.height / 2);
    translate_bg.active = !!translated;
    if (!translated) return 0;
    translate_lb.string = textFlowOf(translated, "ffe9a8");
    const { width, height } = translate_lb.node;
    translate_bg.setPosition(bubble.x + 12, y - bubble.height - 6);
    translate_bg.setSize(width + 32, height + 14);
    translate_lb.node.setPosition(16, -translate_bg.height / 2);
    return translate_bg.height + 6;
  }

  private onTranslate(): void {
    const entry = this.data;
    const now = TimerManager.Ins.getServerTime();
    if (now - this.translateDt <= SECONDS_BETWEEN_TRANSLATIONS) return PopMgr.Ins.show(i18n("操作频繁，请稍后5s后再试"));
    this.translateDt = now;
    translate(entry.info.content ?? "", (text) => {
      entry.translated = text;
      ChatModule.Ins.dispatchEvent(ChatModuleEventType.Translated);
    });
  }

  private get sender() {
    return this.data.info.fromPlayer ?? {};
  }

  private get isMine(): boolean {
    return this.sender.playerId === PlayerModule.Ins.playerId;
  }
}
