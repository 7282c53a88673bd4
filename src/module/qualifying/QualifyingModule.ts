import { QualifyingHLevelLO } from "@/config/arena";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import type { Dictionary } from "@/extension/basecore/Dictionary";
import { List } from "@/extension/basecore/List";
import { ins } from "@/extension/basecore/state";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { i18n } from "@/extension/language/i18n";
import { EBattleResult_Battle_Enum as Result, EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type {
  GetRankByAreaIdR_Qualifying_S2C as AreaRanks, PublicPlayerInfo_Qualifying_S2C as Rival, SPlayer_Qualifying_S2C as SeasonInfo,
} from "@/proxy/proto/QualifyingProto";
import { QualifyingProxy } from "@/proxy/proxy/QualifyingProxy";
import { QualifyingStage } from "@/rules/qualifying";
import { BattleMgr } from "../battle/BattleMgr";
import { BattleModule, BattleModuleEventType } from "../battle/BattleModule";
import type { BattleVo } from "../battle/vos/BattleVo";
import { jumpToMode } from "../entrance/jumpToMode";
import { pveMode } from "../entrance/pveMode";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { QualifyingUtils } from "./QualifyingUtils";

const battleType = BattleType.EBattleTypeQualifying;

export enum QualifyingModuleEventType {
  /** The season's record has changed, or what is shown of it. */
  InfoUpdate = 0,
  /** A battle has been fought. */
  BattleRecordUpdate = 1,
  /** The rival found. */
  StartBattle = 2,
  MatchFail = 3,
  PublicRobotR = 4,
  /** A zone and its ranking. */
  QualifyingAreaRankDataReturn = 5,
  /** New likes of the player who was liked. */
  AddInfoProxy = 6,
  /** The player has seen a battle's result: the record before it, and whether it was won. */
  BattleOver = 7,
}

/** Likes by player. */
type Likes = Dictionary<number, number>;

/** The ranked season. */
@MVCRegister
export class QualifyingModule extends BaseModule {
  static get Ins(): QualifyingModule {
    return ins(QualifyingModule);
  }

  declare readonly events: {
    [QualifyingModuleEventType.InfoUpdate]: [];
    [QualifyingModuleEventType.BattleRecordUpdate]: [];
    [QualifyingModuleEventType.StartBattle]: [rival: Rival | undefined];
    [QualifyingModuleEventType.MatchFail]: [];
    [QualifyingModuleEventType.PublicRobotR]: [];
    [QualifyingModuleEventType.QualifyingAreaRankDataReturn]: [area: number, ranks: AreaRanks | undefined];
    [QualifyingModuleEventType.AddInfoProxy]: [likes: Likes | undefined];
    [QualifyingModuleEventType.BattleOver]: [before: SeasonInfo, isWon: boolean];
  };

  override readonly moduleId = Feature.Qualifying;
  override readonly isDaily = true;
  /** Only the feature's own switch hides the entrance. */
  readonly isShowEntrance: boolean = true;
  /** Set by a developers' command. */
  tempShowEntrance = false;
  private _info: SeasonInfo | undefined;
  private _oldInfo: SeasonInfo | undefined;
  private _qualifyingArea = 1;
  private _qualifyingAreaTotalNum = 0;
  private readonly _qualifyingAreaRankData = new Map<number, AreaRanks>();
  /** Ids of the players liked today. */
  private readonly _historyAddList = new List<number>();

  get info(): SeasonInfo | undefined {
    return this._info;
  }

  /** The record before a battle whose result hasn't been shown yet. */
  get oldInfo(): SeasonInfo | undefined {
    return this._oldInfo;
  }

  /** The displayed level. */
  get level(): number {
    return (this._oldInfo ?? this._info)?.level ?? 1;
  }

  get qualifyingArea(): number {
    return this._qualifyingArea;
  }

  get qualifyingAreaTotalNum(): number {
    return this._qualifyingAreaTotalNum;
  }

  override askData(): void {
    QualifyingProxy.Ins.GetClientInfoRequest();
  }

  override onEnterGame(): void {
    pveMode({
      moduleId: this.moduleId,
      battleType,
      name: i18n("排位赛"),
      bgPath: "battle/bg/jingjichang_bg_zdcj",
      jumpFun: () => jumpToMode(Feature.Qualifying, "QualifyingMainView"),
      startsItself: true,
    });
    BattleMgr.Ins.addListener(battleType, this.showBattle, this);
    BattleModule.Ins.addListener(BattleModuleEventType.BattleDataRemoved, this.onBattleOver, this);
    // A missed battle's result needn't be held back.
    BattleMgr.Ins.onMissedBattle(battleType, () => {
      this.updateOldInfo(undefined);
      this.dispatchEvent(QualifyingModuleEventType.InfoUpdate);
    });
    const { Qualifying, QualifyingRewardEntrance, QualifyingHLevelReward, QualifyingChallengeTimes, QualifyingAddRed } = NoticeType;
    const { QualifyingDailyChallengeReward, QualifyingHangUpRewardReward } = NoticeType;
    if (this.isShowEntrance) NoticeMgr.Ins.setChildType(NoticeType.CampaignMenu, Qualifying);
    NoticeMgr.Ins.setChildType(Qualifying, [
      QualifyingChallengeTimes, QualifyingDailyChallengeReward, QualifyingHangUpRewardReward, QualifyingRewardEntrance, QualifyingAddRed,
    ]);
    NoticeMgr.Ins.setChildType(QualifyingRewardEntrance, QualifyingHLevelReward);
    const addDot = (type: number, isLit: () => boolean): void =>
      NoticeMgr.Ins.registerCB(type, () => this.isOpen && isLit.call(this), this, this.moduleId);
    addDot(QualifyingChallengeTimes, this._checkChallengeTimesRed);
    addDot(QualifyingDailyChallengeReward, this._checkDailyChallengeRewardRed);
    addDot(QualifyingHangUpRewardReward, () => QualifyingUtils.idleIncome(this.level, this.info?.lHangUpTargetedDt).isFull);
    addDot(QualifyingHLevelReward, () => QualifyingHLevelLO.rows.some((row) => this.isClaimable(row)));
    addDot(QualifyingAddRed, () => !this.getAddNum());
  }

  private get isOpen(): boolean {
    return !!this.info && QualifyingUtils.getQualifyingOpenInfo().stage === QualifyingStage.Open;
  }

  // The season's record

  updateInfo(player: SeasonInfo | undefined): void {
    this._info = player;
    this.dispatchEvent(QualifyingModuleEventType.InfoUpdate);
  }

  updateOldInfo(record: SeasonInfo | undefined): void {
    this._oldInfo = record;
  }

  updateArea(areaId = 1): void {
    this._qualifyingArea = areaId;
  }

  updateAreaTotalNum(areas = 0): void {
    this._qualifyingAreaTotalNum = areas;
  }

  /** Whether the player has reached a reward's level but not claimed it. */
  isClaimable({ code, key }: QualifyingHLevelLO): boolean {
    const { hLevel = 1, hLevelRewardL } = this.info ?? {};
    return hLevel >= key && !hLevelRewardL?.contains(code);
  }

  _checkChallengeTimesRed(): boolean {
    return (this.info?.cBattleTimes ?? 0) > 0;
  }

  /** The day's rewards never call for attention. */
  _checkDailyChallengeRewardRed(): boolean {
    return false;
  }

  // Battles

  onMatched(rival: Rival | undefined, player: SeasonInfo | undefined): void {
    this.updateOldInfo(this._info);
    this.updateInfo(player);
    this.dispatchEvent(QualifyingModuleEventType.BattleRecordUpdate);
    this.dispatchEvent(QualifyingModuleEventType.StartBattle, rival);
  }

  /** Waits until the player has seen the rival. */
  showBattle(): void {
    if (!UIMgr.Ins.isOpen("QualifyingMatchView")) BattleMgr.Ins.startBattle(battleType);
  }

  /** Shows the result, even if the battle was skipped. */
  private onBattleOver(_event: number, [battle]: [BattleVo]): void {
    const { oldInfo } = this;
    if (battle.battleType !== battleType || !oldInfo) return;
    this.updateOldInfo(undefined);
    this.dispatchEvent(QualifyingModuleEventType.BattleOver, oldInfo, battle.result === Result.EBattleResultWin);
    this.dispatchEvent(QualifyingModuleEventType.InfoUpdate);
  }

  // The honour hall

  /** Requests the ranking of a zone. */
  requestAreaRanks(area: number): void {
    QualifyingProxy.Ins.GetRankByAreaIdRequest({ areaId: area }, [area]);
  }

  onAreaRanks(area: number, ranks: AreaRanks): void {
    this._qualifyingAreaRankData.set(area, ranks);
    this.dispatchEvent(QualifyingModuleEventType.QualifyingAreaRankDataReturn, area, ranks);
  }

  /** Likes allowed per day. */
  get likeLimit(): number {
    return ConfigMgr.getConstJson<number[]>("QualifyingThumbsUp")?.[0] ?? 0;
  }

  getAddNum(): number {
    return this._historyAddList.length;
  }

  checkHasAddPlayerById(playerId: number): boolean {
    return this._historyAddList.contains(playerId);
  }

  updateAddHistoryList(thumbsUpRecord: Likes | undefined): void {
    this._historyAddList.clear();
    for (const [id] of thumbsUpRecord ?? []) this._historyAddList.add(id);
    NoticeMgr.Ins.updateNotice(NoticeType.QualifyingAddRed);
  }

  updateAddInfo(thumbsUpRecord: Likes | undefined, rankThumbsUpRecordMap: Likes | undefined, [area]: EventArgs): void {
    this.updateAddHistoryList(thumbsUpRecord);
    const cachedLikes = this._qualifyingAreaRankData.get(area as number)?.rankThumbsUpRecordMap;
    for (const [playerId, likes] of rankThumbsUpRecordMap ?? []) {
      if (cachedLikes?.getValue(playerId) !== undefined) cachedLikes.add(playerId, likes);
    }
    this.dispatchEvent(QualifyingModuleEventType.AddInfoProxy, rankThumbsUpRecordMap);
  }
}
