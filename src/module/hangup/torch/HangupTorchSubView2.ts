import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { SummonerEmojiLO } from "@/config/summoner";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { SubView } from "@/core/view/SubView";
import { Node } from "@/engine/Node";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { bind } from "@/extension/view/ResBase";
import { openScreen } from "../../common/openScreen";
import { NoticeMgr } from "../../notice/NoticeMgr";
import { NoticeType } from "../../notice/NoticeType";
import { HangUpModule, HangUpModuleEventType } from "../HangUpModule";
import { HangupTorchBattleDebug } from "./HangupTorchBattleDebug";

/** Seconds between two attacks of the preview. */
const INTERVAL = 0.25;

/** The torch's current face, with a preview of its attack. */
export class HangupTorchSubView2 extends bind(SubView, {
  img_cur: GameSprite,
  lb_cur_name: GameLabel,
  emojiitem: Node,
  btn_info: GameButton,
  btnEmoji: CommonButtonComponent,
  main: HangupTorchBattleDebug,
}) {
  private isBuilt = false;

  override addEvents(): void {
    const { btnEmoji, btn_info } = this.ui;
    this.initModel();
    this.undo(NoticeMgr.Ins.addNoticeListener(NoticeType.HangupEmojiLock, btnEmoji.node, { x: 96, y: 30 }));
    const { EmojiChanged, EmojiActiveInfoChanged, InfoUpdate } = HangUpModuleEventType;
    this.listen(HangUpModule.Ins, [EmojiChanged, EmojiActiveInfoChanged, InfoUpdate], this.uppdateData);
    this.onPress(btnEmoji, () => openScreen("HangupTorchEmojiListView"));
    this.onPress(btn_info, () => openScreen("HangupEmojiAttrDetailView"));
    const timer = TimeMgr.Ins.callInterval(INTERVAL, () => this.attack());
    this.undo(() => TimeMgr.Ins.remove(timer));
    this.uppdateData();
  }

  uppdateData(): void {
    const { img_cur, lb_cur_name, emojiitem, main } = this.ui;
    const { wornFace } = this;
    emojiitem.active = !!wornFace;
    img_cur.source = wornFace ? ResPathUtils.getShuzhiPath(wornFace.icon) : "";
    lb_cur_name.string = wornFace?.jumpName ?? i18n("未选择表情包");
    main.wear(wornFace?.code ?? 0);
  }

  attack(): void {
    const { wornFace } = this;
    this.ui.main.attack(wornFace?.Bullet_effect ?? "", wornFace?.Strike_effect ?? "");
  }

  clear(): void {
    if (this.isBuilt) this.ui.main.clear();
    this.isBuilt = false;
  }

  private get wornFace(): SummonerEmojiLO | null {
    const { emoji } = HangUpModule.Ins.hangupInfo ?? {};
    return emoji ? SummonerEmojiLO.get(emoji) : null;
  }

  private initModel(): void {
    if (!this.isBuilt) this.ui.main.procressBattle();
    this.isBuilt = true;
  }
}
