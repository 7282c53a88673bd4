import { BaseView } from "@/core/view/BaseView";
import type { Point } from "@/engine/geometry";
import { Node, NodeEvent } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { ROLE_ACTION, RoleSpine } from "@/extension/game/RoleSpine";
import { i18n } from "@/extension/language/i18n";
import { Outcome } from "@/extension/socket/SentRequest";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { bind } from "@/extension/view/ResBase";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import type { BaseInfo_GameDef_S2C as BaseInfo } from "@/proxy/proto/GameDefProto";
import type { PublicPlayerInfo_Qualifying_S2C as Rival } from "@/proxy/proto/QualifyingProto";
import { QualifyingProxy } from "@/proxy/proxy/QualifyingProxy";
import { PlayerVSAvatar } from "@/module/player/PlayerVSAvatar";
import { BattleModule } from "../battle/BattleModule";
import { requestOnce } from "../common/once";
import { PlayerModule } from "../player/PlayerModule";
import { SummonerUtils } from "../summoner/SummonerUtils";
import { QualifyingModule, QualifyingModuleEventType } from "./QualifyingModule";
import { QualifyingStageItem } from "./QualifyingStageItem";

/** Seconds for which the search is seen at least. */
const MatchAnimTime = 3;
/** Seconds after which the battle begins by itself. */
const AutoCloseTime = 5;
const SECONDS = { search: 0.5, slide: 0.2 };

/** Slides a node to its place. It goes `overshoot` pixels too high, and comes back. */
function slideIn(node: Node, { from, overshoot = 0 }: { from: Partial<Point>; overshoot?: number }): void {
  const { x, y } = node;
  Object.assign(node, from);
  tween(node).to(SECONDS.slide, { x, y: y + overshoot }).to(SECONDS.slide, { x, y }).start();
}

/** Looks for a rival, and shows who it is. The battle follows once this has closed. */
@RefClass
export class QualifyingMatchView extends bind(BaseView, {
  bottomBg: Node,
  selfModel: RoleSpine,
  selfInfo: PlayerVSAvatar,
  selfStage: QualifyingStageItem,
  matching: Node,
  rivalModel: RoleSpine,
  rivalInfo: PlayerVSAvatar,
  rivalStage: QualifyingStageItem,
  vs: GameSpine,
  tips: Node,
  lb_count: GameLabel,
}) {
  static override readonly demo = { isModel: true };
  override skinName = "qualifying/prefabs/qualifyingMatchView";
  private isSearching = false;
  private isMatched = false;
  private rival: Rival | undefined;

  override addEvents(): void {
    this.listen(QualifyingModule.Ins, QualifyingModuleEventType.StartBattle, (_event, [rival = {}]) => {
      this.rival = rival;
      this.showRival();
    });
    this.listen(QualifyingModule.Ins, QualifyingModuleEventType.MatchFail, () => this.close());
    this.listen(this.root, NodeEvent.TouchEnd, this.tap);
  }

  override updateView({ isModel: isModal = false }: { isModel?: boolean } = {}): void {
    const { ui } = this;
    this.isSearching = true;
    this.isMatched = false;
    this.rival = undefined;
    for (const node of [ui.vs.node, ui.rivalInfo.node, ui.rivalStage.node, ui.tips, ui.matching]) node.active = false;
    ui.rivalModel.source = "";
    this.showSelf();
    Object.assign(BattleModule.Ins.getConfig(BattleType.EBattleTypeQualifying)!, { isModal });
    requestOnce("match", () => QualifyingProxy.Ins.StartMatchRequest()).whenEnded((outcome) => {
      if (outcome !== Outcome.Reply) QualifyingModule.Ins.dispatchEvent(QualifyingModuleEventType.MatchFail);
    });
    this.after(SECONDS.search, () => {
      ui.matching.active = true;
      this.after(MatchAnimTime, () => {
        this.isSearching = false;
        this.showRival();
      });
      // If nobody was found.
      this.after(AutoCloseTime + MatchAnimTime + 2, () => this.close());
    });
  }

  override onClose(): void {
    stopTweens(this.ui.bottomBg);
    stopTweens(this.ui.selfModel.node);
    // The server may have decided already, so the battle is shown in any case.
    TimeMgr.Ins.callFew(() => QualifyingModule.Ins.showBattle());
  }

  private showSelf(): void {
    const { bottomBg, selfModel, selfInfo, selfStage } = this.ui;
    const { playerInfo } = PlayerModule.Ins;
    selfInfo.setData(playerInfo as BaseInfo);
    selfStage.level = QualifyingModule.Ins.level;
    selfModel.source = SummonerUtils.getSummonerSkinPath();
    selfModel.playAction(ROLE_ACTION.DJ);
    slideIn(bottomBg, { from: { y: bottomBg.y - 400 }, overshoot: 20 });
    slideIn(selfModel.node, { from: { x: selfModel.node.x - 100 } });
  }

  /** Shows the rival, but not before the search animation has ended. */
  private showRival(): void {
    if (!this.isSearching && this.rival) this._onMatchSucc(this.rival);
  }

  private _onMatchSucc({ baseInfo, level = 1 }: Rival): void {
    const { ui } = this;
    this.isMatched = true;
    for (const node of [ui.vs.node, ui.rivalInfo.node, ui.rivalStage.node, ui.tips]) node.active = true;
    ui.matching.active = false;
    ui.rivalInfo.setData(baseInfo!);
    ui.rivalStage.level = level;
    ui.rivalModel.source = SummonerUtils.getSummonerSkinPath(baseInfo?.dermaCode ?? 0);
    ui.rivalModel.playAction(ROLE_ACTION.DJ);
    ui.vs.restart("ui_paiweisaipipei_1");
    this.countDown(AutoCloseTime);
  }

  private countDown(remainingSeconds: number): void {
    this.ui.lb_count.string = i18n`战斗即将开始 ${remainingSeconds}`;
    this.after(1, () => {
      if (remainingSeconds > 1) this.countDown(remainingSeconds - 1);
      else this.close();
    });
  }

  private tap(): void {
    if (this.isMatched) this.close();
  }
}
