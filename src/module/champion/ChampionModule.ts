import { ChampionLO } from "@/config/arena";
import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { NodeRecordEventType } from "@/core/nodeRecord/NodeRecordEventType";
import { NodeRecordMgr } from "@/core/nodeRecord/NodeRecordMgr";
import { recordPorts } from "@/core/nodeRecord/recordEvents";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";
import { i18n } from "@/extension/language/i18n";
import { type SentRequest, Outcome } from "@/extension/socket/SentRequest";
import { EBattleResult_Battle_Enum as Result, EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import type { ChampionInfo_Champion_S2C as ChampionInfo, PassInfo_Champion_S2C as PassInfo } from "@/proxy/proto/ChampionProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { ChampionProxy } from "@/proxy/proxy/ChampionProxy";
import { type Energy, energyAt, secondsToNext } from "@/rules/energy";
import { CHALLENGES, towerOf, unopenedBox } from "@/rules/gloryTower";
import { ownRows } from "@/rules/rows";
import { awaitBattle } from "../battle/afterBattle";
import { BattleMgr } from "../battle/BattleMgr";
import { BattleModule } from "../battle/BattleModule";
import { requestOnce } from "../common/once";
import { jumpToMode } from "../entrance/jumpToMode";
import { pveMode } from "../entrance/pveMode";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { RankModule } from "../rank/RankModule";

export enum ChampionModuleEventType {
  ChampionInfoUpdate = 0,
  /** A box has been opened: the way to the next tower is free. */
  ShowNextTower = 1,
  GetPassStageInfoRResponse = 2,
  /** Raised after a reconnect or on a new day, as battles may have been missed. */
  InfoRenewed = 3,
}

const TYPE = BattleType.EBattleTypeChampion;

/** The climb of the towers of glory. */
@MVCRegister
export class ChampionModule extends BaseModule {
  static get Ins(): ChampionModule {
    return ins(ChampionModule);
  }

  declare readonly events: Carries<ChampionModuleEventType, { [ChampionModuleEventType.GetPassStageInfoRResponse]: [passes: PassInfo[]] }>;

  override readonly moduleId = Feature.Champion;
  override readonly isDaily = true;
  championInfo: ChampionInfo | undefined;
  /** The floor fought for last. */
  private curChallengeId = 0;
  /** The player has chosen the next battle on the result view. */
  private _challengeNext = false;

  override askData(): void {
    ChampionProxy.Ins.ChampionRequest();
  }

  override onEnterGame(): void {
    pveMode({
      moduleId: Feature.Champion,
      battleType: TYPE,
      name: i18n("荣耀之塔"),
      bgPath: "battle/bg/zhandou_bg_zdcj",
      jumpFun: () => jumpToMode(Feature.Champion, "ChampionView"),
      startsItself: true,
      closeView: () => this._closeBattleView(),
      isResultShowNextBattleBtn: (uuid) => this._isShowNextBattleBtn(uuid),
      resultClickNextBattleBtnHandle: () => this._onNextBattleClick(),
    });
    BattleMgr.Ins.addListener(TYPE, this.battleStar, this);
    BattleMgr.Ins.onMissedBattle(TYPE, () => this.closeShell());
    const { Champion, ChampionChallengeTimes } = NoticeType;
    NoticeMgr.Ins.setChildType(Champion, [ChampionChallengeTimes]);
    NoticeMgr.Ins.registerCB(Champion, this.checkCurLayerCanGet, this, this.moduleId);
    const isRested = (): boolean => !this.isPassAllFloor && this.challenges.power >= CHALLENGES.limit;
    NoticeMgr.Ins.registerCB(ChampionChallengeTimes, isRested, this, this.moduleId);
  }

  /** The floor to fight for next. */
  get floor(): number {
    return this.championInfo?.id ?? 1;
  }

  private get climb(): Parameters<typeof unopenedBox>[0] {
    return { id: this.floor, opened: Array.from(this.championInfo?.achievementList ?? [], ({ id = 0 }) => id) };
  }

  /** Floors of the player's current tower, lowest first. */
  get tower(): ChampionLO[] {
    return towerOf(this.climb, ownRows);
  }

  get maxFloorId(): number {
    return Math.max(...ChampionLO.rows.map(({ id }) => id));
  }

  get isPassAllFloor(): boolean {
    return this.floor > this.maxFloorId;
  }

  /** Whether the tower's box can be opened. */
  checkCurLayerCanGet(): boolean {
    return !!this.championInfo && !!unopenedBox(this.climb, ownRows);
  }

  isRewardReveiced(floor: number): boolean {
    return this.climb.opened.includes(floor);
  }

  /** Challenges left, including those that have recovered. */
  get challenges(): Energy {
    const { count = 0, recoverDt = 0 } = this.championInfo?.challengeInfo ?? {};
    return energyAt({ power: count, recoverDt }, CHALLENGES, TimerManager.Ins.getServerTime());
  }

  get championRecoveryCD(): number {
    return secondsToNext(this.challenges, CHALLENGES, TimerManager.Ins.getServerTime());
  }

  updateInfo(info: ChampionInfo | undefined): void {
    // Comes before the update, as the report reads the passed floor from `championInfo`.
    if (info && info.id !== (this.championInfo?.id ?? 0)) NodeRecordMgr.Ins.dispatchEvent(NodeRecordEventType.Tower);
    const hadBox = this.checkCurLayerCanGet();
    this.championInfo = info;
    this.dispatchEvent(ChampionModuleEventType.ChampionInfoUpdate);
    if (hadBox && !this.checkCurLayerCanGet()) this.dispatchEvent(ChampionModuleEventType.ShowNextTower);
    NoticeMgr.Ins.updateNotice([NoticeType.Champion, NoticeType.ChampionChallengeTimes]);
    RankModule.Ins.clearLocalRankList(RankType.RankingTypeChampion);
  }

  challenge(): SentRequest {
    this.curChallengeId = this.floor;
    return requestOnce("tower", () => awaitBattle(ChampionProxy.Ins.ChampionBattleRequest()));
  }

  /** Opens the tower's box. */
  claimBox(): SentRequest {
    return ChampionProxy.Ins.ChampionAchievementRequest({ id: unopenedBox(this.climb, ownRows) });
  }

  private battleStar(_event: number, [uuid]: [string]): void {
    const battle = BattleModule.Ins.getBattleByUUID(uuid);
    const floor = ChampionLO.get(this.curChallengeId);
    if (battle && floor) battle.bgPath = ResPathUtils.getShuzhiPath(floor.background);
    BattleMgr.Ins.startBattle(TYPE);
  }

  private _isShowNextBattleBtn(uuid: string): boolean {
    const isWon = BattleModule.Ins.getBattleByUUID(uuid)?.result === Result.EBattleResultWin;
    const mayGoOn = !this.isPassAllFloor && !this.checkCurLayerCanGet() && this.challenges.power > 0;
    return isWon && mayGoOn && UnlockMgr.Ins.checkPass(Feature.ChampionNextBattle).allow;
  }

  /** Goes on even after a message: `_closeBattleView` decides what follows. */
  private _onNextBattleClick(): void {
    if (this.isPassAllFloor) PopMgr.Ins.show(i18n("已通关"));
    if (this.checkCurLayerCanGet()) PopMgr.Ins.show(i18n("请先领取奖励"));
    if (this.challenges.power) this._challengeNext = true;
    else PopMgr.Ins.show(i18n("挑战次数不足"));
  }

  /** Closes the battle screen, unless another battle follows. */
  private _closeBattleView(): void {
    const goesOn = this._challengeNext;
    this._challengeNext = false;
    if (goesOn && this.checkCurLayerCanGet()) this.claimBox();
    else if (goesOn && !this.isPassAllFloor) {
      this.challenge().whenEnded((outcome) => {
        if (outcome !== Outcome.Reply) this.closeShell();
      });
      return;
    }
    this.closeShell();
  }

  private closeShell(): void {
    const runtime = BattleModule.Ins.getRuntime(TYPE);
    if (runtime?.isFocus) UIMgr.Ins.close("BattleShellView", true);
    else runtime?.destory();
  }
}

recordPorts.towerFloor.fill(() => ChampionModule.Ins.championInfo?.id ?? 0);
