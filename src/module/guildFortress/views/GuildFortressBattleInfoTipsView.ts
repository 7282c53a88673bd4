import { pop } from "@/component/effects/pop";
import { BaseView } from "@/core/view/BaseView";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { List } from "@/extension/basecore/List";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameRichText } from "@/extension/game/GameRichText";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Broadcast, GuildFortressBattleBaseShowInfoVo as Tip, TipEvent } from "../battle/FortressTips";
import { GuildFortressBattleEvent as Event } from "../battle/GuildFortressBattleEnum";
import { GuildFortressBattleMgr } from "../battle/GuildFortressBattleMgr";
import { GuildFortressPlayerItem } from "../items/GuildFortressPlayerItem";

/** Content of a banner: one fighter or two, and the text between them. */
interface Banner {
  left: number;
  text: string;
  right?: number;
  /** Whether the left fighter has a streak, or has ended that of the right one. */
  isBurning?: boolean;
  /** Whether the right fighter has lost. */
  isBeaten?: boolean;
}

interface BannerKind<T extends Tip> {
  event: TipEvent;
  /** Name of the banner's node. */
  gp: "challengeTipsGp" | "attackHomeTipsGp" | "killTipsGp" | "shutDownTipsGp" | "defeatTipsGp";
  list: List<T>;
  banner: (tip: T) => Banner;
}

const war = (): GuildFortressBattleMgr => GuildFortressBattleMgr.Ins;
const bannerKind = <T extends Tip>(kind: BannerKind<T>): BannerKind<Tip> => kind as unknown as BannerKind<Tip>;

const bannerKinds = (): BannerKind<Tip>[] => [
  bannerKind({
    event: Event.ChallengeShowInfoUpdate, gp: "challengeTipsGp", list: war().challengeShowInfoList,
    banner: ({ challengeId }) => ({ left: challengeId, text: i18n("向你发起挑战！"), right: war().myPlayerInfo?.playerId }),
  }),
  bannerKind({
    event: Event.AttackHomeShowInfoUpdate, gp: "attackHomeTipsGp", list: war().attackHomeShowInfoList,
    banner: ({ attackId }) => ({ left: attackId, text: i18n("正在进攻我方大本营！") }),
  }),
  bannerKind({
    event: Event.ContinueKillShowInfoUpdate, gp: "killTipsGp", list: war().continueKillShowInfoList,
    banner: ({ playerId, killNum }) => ({ left: playerId, text: i18n`${killNum}连胜！`, isBurning: true }),
  }),
  bannerKind({
    event: Event.ShutDownShowInfoUpdate, gp: "shutDownTipsGp", list: war().shutDownShowInfoList,
    banner: ({ winId, loseId }) => ({ left: winId, text: i18n("终结连胜"), right: loseId, isBurning: true, isBeaten: true }),
  }),
  bannerKind({
    event: Event.DefeatShowInfoUpdate, gp: "defeatTipsGp", list: war().defeatShowInfoList,
    banner: ({ winId, loseId }) => ({ left: winId, text: i18n("击败"), right: loseId, isBeaten: true }),
  }),
];

/** Screen height for which the red light was made. */
const HEIGHT = 1280;
/** Speed of the reports, in pixels per second. */
const REPORT_SPEED = 175;
const OPENING_SECONDS = 0.3;

const nameOf = (id: number): string => {
  const player = war().getPlayerInfo(id);
  return player ? `[S${player.serverId}]${player.playerName}` : "";
};

function play(effect: Node, action: string, { isShown, isLooped = false }: { isShown: boolean; isLooped?: boolean }): void {
  effect.active = isShown;
  if (isShown) effect.getComponent(GameSpine)!.play(action, isLooped, !isLooped);
}

/** Layer over the battle with news on the player and the guild, and with reports. */
@RefClass
export class GuildFortressBattleInfoTipsView extends bind(BaseView, {
  challengeTipsGp: Node, attackHomeTipsGp: Node, killTipsGp: Node, shutDownTipsGp: Node, defeatTipsGp: Node,
  attackHomeTipsEffect: Node, broadcastMsgBg: Node, broadcastMsgTypeTips: GameRichText, broadcastMsg: GameRichText,
}) {
  override skinName = "guildFortress/prefabs/guildFortressBattleInfoTipsView";
  override isBlockInputEvents = false;
  override useDefaultAnimation = false;
  /** Id of the message that each banner shows. */
  private readonly shownMessageIds = new Map<TipEvent, number>();
  private isReportShown = false;

  override addEvents(): void {
    for (const kind of bannerKinds()) this.listen(war(), kind.event, () => this.draw(kind));
    this.listen(war(), Event.BroadcastShowInfoUpdate, this.showNextReport);
    this.undo(() => war().broadcastInfoList.clear());
  }

  override updateView(): void {
    this.isReportShown = false;
    stopTweens(this.ui.broadcastMsg.node);
    this.ui.broadcastMsgBg.active = false;
    this.ui.broadcastMsgTypeTips.string = "";
    bannerKinds().forEach((kind) => this.draw(kind));
    this.showNextReport();
  }

  private draw({ event, gp, list, banner }: BannerKind<Tip>): void {
    const tip = list.get(0);
    const node = this.ui[gp];
    node.active = !!tip;
    if (gp === "attackHomeTipsGp") {
      play(this.ui.attackHomeTipsEffect, "ui_jb", { isShown: !!tip, isLooped: true });
      this.ui.attackHomeTipsEffect.scaleY = this.root!.height / HEIGHT;
    }
    if (!tip || this.shownMessageIds.get(event) === tip.messageId) return;
    this.shownMessageIds.set(event, tip.messageId);
    const { left, text, right, isBurning, isBeaten } = banner(tip);
    const isStreakEnded = !!isBurning && !!isBeaten;
    this.drawFighter(node.find("left")!, left, { isBurning });
    this.drawFighter(node.find("right")!, right, { isBurning: isStreakEnded ? false : undefined, isBeaten });
    play(node.find("blaze")!, "ui_zjls", { isShown: isStreakEnded, isLooped: true });
    node.find("text")!.getComponent(GameLabel)!.string = text;
    pop(node);
  }

  private drawFighter(
    part: Node, playerId: number | undefined, { isBurning, isBeaten = false }: Pick<Banner, "isBurning" | "isBeaten">,
  ): void {
    part.active = !!playerId;
    if (!playerId) return;
    part.find("head")!.getComponent(GuildFortressPlayerItem)!.data = { playerId, isBurning };
    part.find("name")!.getComponent(GameLabel)!.string = nameOf(playerId);
    play(part.find("blow")!, "ui_zh", { isShown: isBeaten });
  }

  /** Shows the next report once the last one has ended. */
  private showNextReport(): void {
    const { broadcastMsgBg: background } = this.ui;
    if (this.isReportShown || !war().broadcastInfoList.length) return;
    this.isReportShown = true;
    if (!background.active) background.scaleX = 0;
    background.active = true;
    stopTweens(background);
    this.ui.broadcastMsg.string = "";
    tween(background).to(OPENING_SECONDS, { scaleX: 1 }).call(() => this.showReport(war().broadcastInfoList.shift())).start();
  }

  private showReport(report: Broadcast | null): void {
    const { broadcastMsg: text, broadcastMsgTypeTips: title } = this.ui;
    // The server has sent a new state, which clears the reports.
    if (!report) return this.endReport();
    title.string = report.BroadcastTypeString;
    text.string = report.BroadcastString;
    const visibleWidth = text.node.parent!.width;
    const start = visibleWidth / 2;
    const distance = visibleWidth + text.node.width;
    text.node.x = start;
    tween(text.node).to(distance / REPORT_SPEED, { x: start - distance }).call(() => this.endReport()).start();
  }

  private endReport(): void {
    const { broadcastMsgBg: background, broadcastMsgTypeTips: title } = this.ui;
    this.isReportShown = false;
    if (war().broadcastInfoList.length) return this.showNextReport();
    title.string = "";
    const hide = (): void => {
      // Another report may have begun meanwhile.
      background.active = this.isReportShown;
    };
    tween(background).to(OPENING_SECONDS, { scaleX: 0 }).call(hide).start();
  }
}
