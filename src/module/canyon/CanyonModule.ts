import { CanyonLO } from "@/config/pve";
import { BaseModule } from "@/core/manager/BaseModule";
import { LastSent } from "@/core/manager/LastSent";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { List } from "@/extension/basecore/List";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";
import { i18n } from "@/extension/language/i18n";
import { type SentRequest, Outcome } from "@/extension/socket/SentRequest";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import type { CanyonHeroInfo_CanyonHero_S2C as HeroCopy } from "@/proxy/proto/CanyonHeroProto";
import {
  type CanyonBuff_Canyon_S2C as Blessing, type CanyonInfo_Canyon_S2C, CanyonStatusType_Canyon_Enum as Status,
  type ChallengeInfo_Canyon_S2C as ChallengeInfo, type StageInfo_Canyon_S2C as StageInfo,
} from "@/proxy/proto/CanyonProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { CanyonHeroProxy } from "@/proxy/proxy/CanyonHeroProxy";
import { CanyonProxy } from "@/proxy/proxy/CanyonProxy";
import { BattlePosConfigType } from "@/rules/battle/BattleClientDef";
import { BattleMgr } from "../battle/BattleMgr";
import { BattleModule, BattleModuleEventType } from "../battle/BattleModule";
import type { BattleVo } from "../battle/vos/BattleVo";
import { CommonModule, CommonModuleEventType } from "../common/CommonModule";
import type { ServerRewardList } from "../common/entites/ServerRewardList";
import { requestOnce } from "../common/once";
import { openScreen } from "../common/openScreen";
import { isOpenNow, openMode } from "../entrance/PveEntranceConfig";
import { pveMode } from "../entrance/pveMode";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";

export enum CanyonEventType {
  StageInfoUpdate,
  SweepRResponse,
  /** Blessings, pending choices or rewards of the run have changed. */
  ChallengeInfoUpdate,
  HeroListUpdate,
}

const battleType = BattleType.EBattleTypeCanyon;
/** Seconds until a battle's result is requested again. */
const RETRY_SECONDS = 5;

/** The defence of the canyon: runs that go on with copies of the player's heroes until they fall. */
@MVCRegister
export class CanyonModule extends BaseModule {
  static get Ins(): CanyonModule {
    return ins(CanyonModule);
  }

  declare readonly events: Carries<CanyonEventType>;

  /** Cache key of the last run's line-up. */
  static readonly EnterIntoCanyon = "EnterIntoCanyon";

  override readonly moduleId = Feature.Canyon;
  override readonly isDaily = true;
  private stage: StageInfo | undefined;
  private heroes = new List<HeroCopy>();
  private readonly heroByUuid = new Dictionary<string, HeroCopy>();
  private blessings = new List<Blessing>();
  challengeInfo: ChallengeInfo = {};
  private dealTimer = 0;
  /** A sweep's rewards are still shown. Its blessings follow afterwards. */
  sweepIsShown = false;

  get stageInfo(): StageInfo | undefined {
    return this.stage;
  }

  set stageInfo(stage: StageInfo | undefined) {
    this.stage = stage;
    this.dispatchEvent(CanyonEventType.StageInfoUpdate);
    NoticeMgr.Ins.updateNotice(NoticeType.Canyon);
  }

  /** Number of stages passed in the best run so far. */
  get passedStages(): number {
    const { stageId = 1, hStageId = 0 } = this.stage ?? {};
    return Math.max(stageId - 1, hStageId);
  }

  /** The next stage, or the last one once all have been won. */
  get stageShown(): number {
    return Math.min(this.stageInfo?.stageId ?? 1, CanyonLO.store.length);
  }

  /** Whether a run is under way. */
  get isRunning(): boolean {
    const { isNewRound, status, stageId = 1 } = this.stage ?? {};
    return !isNewRound && status === Status.Challenging && stageId <= CanyonLO.store.length;
  }

  /** How many stages a sweep would pass: all below the best stage. */
  get sweepStageNum(): number {
    const { stageId = 1, hStageId = 0 } = this.stage ?? {};
    return this.isRunning ? Math.max(0, hStageId - stageId) : 0;
  }

  // Heroes

  /** Changes of the line-up that the server hasn't confirmed yet. */
  readonly sentTeam = new LastSent<Record<string, number>>(() => this.dispatchEvent(CanyonEventType.HeroListUpdate));

  get heroList(): List<HeroCopy> {
    return this.heroes;
  }

  set heroList(heroes: List<HeroCopy>) {
    this.heroes = heroes;
    for (const copy of heroes) this.heroByUuid.setValue(copy.hero?.uuid ?? "", copy);
    this.dispatchEvent(CanyonEventType.HeroListUpdate);
  }

  clearHero(): void {
    this.heroes = new List();
    this.heroByUuid.clear();
  }

  getHeroByUuid(uuid: string): HeroCopy | undefined {
    return this.heroByUuid.getValue(uuid);
  }

  /** Whether the hero has fallen in this run. */
  hasFallen(uuid: string): boolean {
    const copy = this.getHeroByUuid(uuid);
    return !!copy && !copy.isAlive;
  }

  // Blessings

  get buffList(): List<Blessing> {
    return this.blessings;
  }

  set buffList(blessings: List<Blessing> | undefined) {
    this.blessings = blessings ?? new List();
  }

  updateBuff(challengeInfo: ChallengeInfo = {}): void {
    this.challengeInfo = challengeInfo;
    this.buffList = challengeInfo.buffs;
    this.dispatchEvent(CanyonEventType.ChallengeInfoUpdate);
  }

  updateInfo({ stageInfo, challengeInfo }: CanyonInfo_Canyon_S2C = {}): void {
    this.stageInfo = stageInfo;
    this.updateBuff(challengeInfo);
  }

  /** Updates the run, or asks for it if the reply merely confirms. */
  updateByReply(info: CanyonInfo_Canyon_S2C | undefined): void {
    if (info) this.updateInfo(info);
    else CanyonProxy.Ins.GetCanyonInfoRequest();
  }

  // Setup

  override askData(): void {
    CanyonProxy.Ins.GetCanyonInfoRequest();
    CanyonHeroProxy.Ins.GetCanyonHeroInfoRequest();
  }

  override onEnterGame(): void {
    pveMode({
      moduleId: Feature.Canyon,
      battleType,
      name: i18n("狗神保卫战"),
      bgPath: "battle/bg/canyon",
      jumpFun: () => this.jumpToCanyonView(),
      startsItself: true,
    });
    Object.assign(BattleModule.Ins.getConfig(battleType)!, {
      viewPrefab: "canyon/prefabs/view/battle_view",
      openView: () => openScreen("CanyonBattleView", { battleType }),
      // The run's screen stays open for the next stage, and shows its own result at the end.
      closeView() {},
      openResultView() {},
    });
    NoticeMgr.Ins.registerCB(NoticeType.Canyon, this.hasEntry, this, this.moduleId);
    BattleMgr.Ins.addListener(battleType, this.onBattle, this);
    BattleModule.Ins.addListener(BattleModuleEventType.BattleDataRemoved, this.onBattleOver, this);
    CommonModule.Ins.addListener(CommonModuleEventType.CloseCommonRewardView, this.onRewardSeen, this);
  }

  /** Whether the player can start a run now. */
  private hasEntry(): boolean {
    return isOpenNow(Feature.Canyon) && !!this.stage?.cTimes;
  }

  /** Closes all that would cover the canyon's screen. Back leads to where the player was. */
  jumpToCanyonView(): void {
    for (const layer of [UILayerType.View, UILayerType.ExtGame]) UIMgr.Ins.closeByLayerType(layer);
    openMode("CanyonMainView");
  }

  openCanyonMainView(): void {
    this.jumpToCanyonView();
  }

  private onBattle(_event: number, [uuid]: [string]): void {
    const battle = BattleModule.Ins.getBattleByUUID(uuid);
    if (battle) battle.posConfigType = BattlePosConfigType.Canyon;
    BattleMgr.Ins.startBattle(battleType);
  }

  /** Handles the result, even if the battle wasn't watched. */
  private onBattleOver(_event: number, [battle]: [BattleVo]): void {
    if (battle.battleType === battleType) this.dealBattleResult();
  }

  /** Asks for the run's next step, unless the last one isn't finished: it may still bring a choice of blessings. */
  requestStep(sendRequest: () => SentRequest): void {
    if (!this.sweepIsShown && !this.challengeInfo.isFought) requestOnce("canyon", sendRequest);
  }

  dealBattleResult(): void {
    this.stopDealing();
    this.dealTimer = TimeMgr.Ins.callLater(RETRY_SECONDS, () => this.dealBattleResult());
    CanyonProxy.Ins.DealBattleResultRequest().whenEnded((outcome) => {
      if (outcome === Outcome.Refused) this._onDealBattleResultRErr();
    });
  }

  onDealt(info: CanyonInfo_Canyon_S2C | undefined, serverReward: ServerRewardList, isOver = false): void {
    this.stopDealing();
    const { stageId: foughtStage = 1 } = this.stage ?? {};
    const isWon = (info?.stageInfo?.stageId ?? 1) > foughtStage;
    const reward = serverReward.rewardList.entites;
    serverReward.handleClientReward();
    if (isOver) openScreen("CanyonBattleResultView", { stageId: isWon ? foughtStage : foughtStage - 1, reward });
    this.updateByReply(info);
  }

  _onDealBattleResultRErr(): void {
    this.stopDealing();
  }

  private stopDealing(): void {
    TimeMgr.Ins.remove(this.dealTimer);
  }

  private onRewardSeen(): void {
    if (!this.sweepIsShown) return;
    this.sweepIsShown = false;
    CanyonProxy.Ins.DealSweepBuffRequest();
  }
}
