import { HangUpCompetitionLO } from "@/config/hangup";
import type { Triple } from "@/config/table";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { Alarm, TimerManager } from "@/core/manager/TimerManager";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import type { Carries } from "@/extension/eventListener/Listener";
import type {
  EncounterBuff_HangUpCompetition_S2C as EncounterBuff,
  EncounterPrediction_HangUpCompetition_S2C as Prediction,
  HangUpCompetitionAdInfo_HangUpCompetition_S2C as AdInfo,
  HangUpCompetitionAdRewardType_HangUpCompetition_Enum as AdReward,
  InspireInfo_HangUpCompetition_S2C as InspireInfo,
} from "@/proxy/proto/HangUpCompetitionProto";
import { IdleLoop } from "../hangup/IdleLoop";
import { TournamentModuleEventType, TournamentStageType as Stage } from "./TournamentModuleEventType";

export const NO_SECTION = 999999;

/** The boosts of the race's team, and the one-time rewards of its sections. */
export abstract class RaceBoosts extends IdleLoop {
  static readonly advSaveDataKey = "tournamentSave_adv_key";
  /** Cache key of the next ad's reward. */
  static readonly advOfferKey = "adv_tour_2";

  declare readonly events: Carries<TournamentModuleEventType, {
    [TournamentModuleEventType.CollectCoin]: [isOpen: number, amount?: number];
    [TournamentModuleEventType.UpdateSignUpBtn]: [success: boolean];
    [TournamentModuleEventType.buffBtnTip]: [text: string];
  }>;

  readonly eventTypes = TournamentModuleEventType;
  override readonly torchFights = false;
  InspireInfo: InspireInfo = { level: 0 };
  BuffInfos: Iterable<EncounterBuff> = [];
  advInfo: AdInfo | undefined;
  /** The encounter whose buff is still to be announced; 0 for none. */
  Buffpedid = 0;
  PredictionCurId = 0;
  PredictionNextId = 0;
  private readonly adAlarm = new Alarm();

  abstract GetTournamentStage(): Stage;
  abstract up_TournamentInsprieRed(): void;

  updateinspireInfo(info: InspireInfo | undefined): void {
    this.InspireInfo = info ?? { level: 0 };
  }

  InspireRResponse(info: InspireInfo | undefined): void {
    this.updateinspireInfo(info);
    this.dispatchEvent(TournamentModuleEventType.updateInspireLevel);
    this.dispatchEvent(TournamentModuleEventType.updateInspireView);
    this.up_TournamentInsprieRed();
  }

  /** Announces an encounter's buff once the player has won it, perhaps only after several battles. */
  updatebuffInfos(infos: Iterable<EncounterBuff> | undefined, prediction?: Prediction): void {
    const previousEnd = this.pendingBuffEnd;
    this.BuffInfos = infos ?? [];
    if (this.pendingBuffEnd > previousEnd) {
      this.dispatchEvent(TournamentModuleEventType.showBuffTip);
      this.Buffpedid = 0;
    } else if (prediction?.curId) this.Buffpedid = prediction.curId;
    this.dispatchEvent(TournamentModuleEventType.updateBuffList);
  }

  /** End time of the buff that is still to be announced. */
  private get pendingBuffEnd(): number {
    return [...this.BuffInfos].find(({ id }) => id === this.Buffpedid)?.endDt ?? 0;
  }

  // Advertisements

  updateAdvInfo(info: AdInfo | undefined, notify = true): void {
    this.advInfo = info;
    if (!notify) return;
    this.dispatchEvent(TournamentModuleEventType.updateBuffList);
    this.saveAdvTimer(false);
  }

  getAdvBtnCanShow(): boolean {
    return this.canWatchAds && TimerManager.Ins.getServerTime() > this.nextOfferTime;
  }

  /** Schedules the next ad offer, some time after the last one. `save` starts that time now. */
  saveAdvTimer(save = true): void {
    const now = TimerManager.Ins.getServerTime();
    if (save) UserCacheMgr.Ins.saveData(RaceBoosts.advSaveDataKey, { time: now });
    const updateButton = (): void => this.dispatchEvent(TournamentModuleEventType.updateAdvBtn);
    const isWaiting = this.canWatchAds && now <= this.nextOfferTime;
    this.adAlarm.set(isWaiting ? this.nextOfferTime + 1 : Infinity, updateButton);
    updateButton();
  }

  private get canWatchAds(): boolean {
    const remainingAds = (ConfigMgr.getConstJson<number>("HangUpCompetitionAdsTimes") ?? 0) - (this.advInfo?.watchAdTimes ?? 0);
    return remainingAds > 0 && SDKMgr.Ins.hasAds && this.GetTournamentStage() === Stage.matchStage;
  }

  private get nextOfferTime(): number {
    let lastOffer = UserCacheMgr.Ins.getData<{ time: number }>(RaceBoosts.advSaveDataKey);
    if (!lastOffer) {
      lastOffer = { time: TimerManager.Ins.getServerTime() };
      UserCacheMgr.Ins.saveData(RaceBoosts.advSaveDataKey, lastOffer);
    }
    return lastOffer.time + (ConfigMgr.getConstJson<number>("HangUpCompetitionAdsBuffCD") ?? 7200);
  }

  /** The next ad's reward, drawn from those still available and kept until the ad is watched or declined. */
  get adReward(): AdReward | undefined {
    const limits = ConfigMgr.getConstJson<[type: AdReward, limit: number][]>("HangUpCompetitionAdsElevationType") ?? [];
    const available = limits.filter(([type, limit]) => (this.advInfo?.typeTimes?.getValue(type) ?? 0) < limit).map(([type]) => type);
    let useIndex = UserCacheMgr.Ins.getData<{ useIndex: number }>(RaceBoosts.advOfferKey)?.useIndex ?? -1;
    if (!available[useIndex]) {
      useIndex = Math.floor(Math.random() * available.length);
      UserCacheMgr.Ins.saveData(RaceBoosts.advOfferKey, { useIndex });
    }
    return available[useIndex];
  }

  // Section rewards

  /** Rewards by section. */
  get level_rewardObj(): Record<number, readonly Triple[]> {
    const rewardedSections = HangUpCompetitionLO.rows.filter(({ rewards }) => rewards.triples.length);
    return Object.fromEntries(rewardedSections.map(({ id, rewards }) => [id, rewards.triples]));
  }

  /** Returns the first section with a reward to claim, or `NO_SECTION`. */
  getMinCanProxyId(): number {
    const { record = 0, targeted } = this.challengeInfo ?? {};
    return this.firstRewardedSection((id) => id <= record && !targeted?.contains(id));
  }

  /** Returns the next section with a reward that the player hasn't passed, or `NO_SECTION`. */
  getMinUnPassRewId(): number {
    return this.firstRewardedSection((id) => id > (this.challengeInfo?.record ?? 0));
  }

  private firstRewardedSection(isWanted: (id: number) => boolean): number {
    return Object.keys(this.level_rewardObj).map(Number).find(isWanted) ?? NO_SECTION;
  }
}
