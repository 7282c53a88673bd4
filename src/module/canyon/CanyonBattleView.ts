import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { CreepLO } from "@/config/battle";
import { CanyonLO } from "@/config/pve";
import { UIMgr } from "@/core/manager/UIMgr";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { ROLE_ACTION, RoleSpine } from "@/extension/game/RoleSpine";
import { i18n } from "@/extension/language/i18n";
import type { SentRequest } from "@/extension/socket/SentRequest";
import { bind } from "@/extension/view/ResBase";
import { UIEventType } from "@/extension/view/ViewEnums";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { CanyonRewardType_Canyon_Enum as RewardType } from "@/proxy/proto/CanyonProto";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { CanyonProxy } from "@/proxy/proxy/CanyonProxy";
import { BATTLE_ENTITY_POS_CANYON as PLACES } from "@/rules/battle/BattleClientDef";
import { BattleMgr } from "../battle/BattleMgr";
import { BattleModule, BattleModuleEventType } from "../battle/BattleModule";
import { BattleShellView } from "../battle/view/BattleShellView";
import { openScreen } from "../common/openScreen";
import { HeroDataLoader } from "../hero/HeroEntity";
import { HeroUtils } from "../hero/HeroUtils";
import { CanyonBuffListView } from "./CanyonBuffListView";
import { CanyonFormationView } from "./CanyonFormationView";
import { CanyonHeroBagView } from "./CanyonHeroBagView";
import { CanyonEventType, CanyonModule } from "./CanyonModule";
import { CanyonSelectBuffView, CanyonSelectBuffViewVo } from "./CanyonSelectBuffView";
import { demoRun } from "./demoRun";

/** Positions on each side. */
const SLOTS = [1, 2, 3, 4, 5];

interface Figure {
  code: number;
  dermaCode?: number;
}

/** A run: its battles, and the camp between them, where both sides are lined up. */
@RefClass
export class CanyonBattleView extends bind(BattleShellView, {
  battleLayer: Node,
  camp: Node,
  stage_lb: GameLabel,
  place_lb: GameLabel,
  power_lb: GameLabel,
  rewards: ListView,
  receive_btn: CommonButtonComponent,
  bag_btn: GameButton,
  formation_btn: GameButton,
  buff_btn: GameButton,
  buff_num: GameLabel,
  buff_dot: Node,
  sweep_btn: CommonButtonComponent,
  challenge_btn: CommonButtonComponent,
}) {
  static override readonly demo = demoRun as () => object;
  override skinName = "canyon/prefabs/view/canyon_battle_view";
  override ignoreWidgetTopAdjust = false;
  override ignoreWidgetBottomAdjust = false;

  override addEvents(): void {
    super.addEvents();
    const { ui } = this;
    this.listen(CanyonModule.Ins, CanyonEventType.StageInfoUpdate, () => this.onStage());
    this.listen(CanyonModule.Ins, CanyonEventType.ChallengeInfoUpdate, this.onRunChanged);
    this.listen(CanyonModule.Ins, CanyonEventType.HeroListUpdate, this.showTeam);
    this.listen(BattleModule.Ins, BattleModuleEventType.BattleDataRemoved, this.showCamp);
    this.undo(BattleMgr.Ins.onMissedBattle(BattleType.EBattleTypeCanyon, () => this.updateView()));
    this.listen(UIMgr.Ins, UIEventType.Close, this.onViewClosed);
    this.undo(() => void UIMgr.Ins.close(CanyonSelectBuffView));
    this.onPress(ui.bag_btn, () => openScreen(CanyonHeroBagView));
    this.onPress(ui.formation_btn, () => openScreen(CanyonFormationView));
    this.onPress(ui.buff_btn, () => {
      if (!this.offerBlessings()) openScreen(CanyonBuffListView);
    });
    this.onPress(ui.receive_btn, () => CanyonProxy.Ins.ReceiveRewardsRequest({ type: RewardType.Stage }));
    const sweep = (): SentRequest => CanyonProxy.Ins.SweepRequest([{ sweepStageNum: CanyonModule.Ins.sweepStageNum }]);
    this.onPress(ui.sweep_btn, () => CanyonModule.Ins.requestStep(sweep));
    this.onPress(ui.challenge_btn, () => {
      if (!this.offerBlessings()) CanyonModule.Ins.requestStep(() => CanyonProxy.Ins.ChallengeRequest());
    });
  }

  override updateView(request?: { battleType: BattleType }): void {
    if (request?.battleType) super.updateView(request);
    this.showCamp();
    this.showStage();
    this.showTeam();
    this.onRunChanged();
    // The player left during a battle.
    if (CanyonModule.Ins.challengeInfo.isFought && !this.isFighting) CanyonModule.Ins.dealBattleResult();
  }

  /** Starts the run's next battle. */
  battleStart(): void {
    this.shell?.start();
  }

  private get isFighting(): boolean {
    return !!BattleModule.Ins.getRuntime(BattleType.EBattleTypeCanyon)?.hasBattle();
  }

  private showCamp(): void {
    this.ui.camp.active = !this.isFighting;
    this.ui.battleLayer.active = this.isFighting;
  }

  /** Closes after a run that ended while the player was offline. Otherwise the last stage stays behind the result. */
  private onStage(): void {
    const { isRunning } = CanyonModule.Ins;
    if (!isRunning && UIMgr.Ins.isOpen("CanyonBattleResultView")) return;
    this.showStage();
    if (!isRunning) this.close();
  }

  private showStage(): void {
    const { stage_lb, place_lb, power_lb, sweep_btn } = this.ui;
    const { isRunning, stageInfo, sweepStageNum } = CanyonModule.Ins;
    const { stageId = 1 } = stageInfo ?? {};
    stage_lb.string = i18n`第${stageId}关`;
    if (!isRunning) return;
    const stage = CanyonLO.get(stageId);
    place_lb.string = stage?.name ?? "";
    power_lb.string = NumberFormatUtils.formatNumStyle1(stage?.fightCapacity ?? 0);
    sweep_btn.node.active = sweepStageNum > 0;
    this.place("foe", (stage?.creep ?? []).map(({ code }, i) => [i + 1, { code: CreepLO.get(code)?.heroId ?? 0 }]));
  }

  private showTeam(): void {
    const { isRunning, heroList } = CanyonModule.Ins;
    if (!isRunning) return;
    const team = [...heroList].flatMap(({ hero }) => (hero?.pos ? [hero] : []));
    this.place("own", team.map(({ pos = 0, code = 0, dermaCode }) => [pos, { code, dermaCode }]));
  }

  private place(side: "own" | "foe", figures: [pos: number, figure: Figure][]): void {
    const figureBySlot = new Map(figures);
    // The player's places have the keys 11 to 15, those of the enemies 21 to 25.
    const keyOffset = side === "own" ? 10 : 20;
    for (const slot of SLOTS) {
      const { node } = this.getElm(`${side}${slot}`)!.getComponent(RoleSpine)!;
      const figure = figureBySlot.get(slot);
      node.active = !!figure;
      if (figure) this.draw(node, figure, PLACES[keyOffset + slot]!);
    }
  }

  private draw(node: Node, { code, dermaCode = 0 }: Figure, [x, y]: readonly [number, number]): void {
    const loader = new HeroDataLoader({ type: Entity.EEntityTypeHero, code });
    loader.showAvatar = dermaCode;
    const scale = (HeroUtils.getHeroAvatar(code)?.size ?? 100) / 100;
    const spine = node.getComponent(RoleSpine)!;
    Object.assign(node, { x, y, scaleX: x < 0 ? scale : -scale, scaleY: scale });
    spine.defaultAction = ROLE_ACTION.DJ;
    spine.source = loader.model;
  }

  private onRunChanged(): void {
    const { rewards, receive_btn, buff_num, buff_dot } = this.ui;
    const { challengeInfo, buffList, isRunning } = CanyonModule.Ins;
    const unclaimedRewards = Array.from(challengeInfo.rewards ?? [], ({ type = 0, code = 0, num = 0 }) => ({ type, code, num }));
    rewards.dataProvider = unclaimedRewards;
    receive_btn.node.active = unclaimedRewards.length > 0;
    buff_num.string = String(buffList.length);
    buff_dot.active = !!challengeInfo.pool;
    if (isRunning && !this.isFighting) this.offerBlessings();
  }

  /** Offers pending blessings. Returns false if there are none, or if a battle or a sweep is still being shown. */
  private offerBlessings(): boolean {
    const { challengeInfo: { pool }, sweepIsShown } = CanyonModule.Ins;
    if (!pool || sweepIsShown || this.isFighting) return false;
    const { buffs, num = 0 } = pool;
    if (!buffs?.length) CanyonProxy.Ins.DealSweepBuffRequest();
    else if (!UIMgr.Ins.isOpen(CanyonSelectBuffView)) {
      const request = Object.assign(new CanyonSelectBuffViewVo(), { isShowQuickSelectBtn: num > 1 });
      openScreen(CanyonSelectBuffView, request);
    }
    return true;
  }

  /** Closes the run's screen along with its result. */
  private onViewClosed(_event: number, [name]: [string, boolean?]): void {
    if (name === "CanyonBattleResultView" && !CanyonModule.Ins.isRunning) this.close();
  }
}
