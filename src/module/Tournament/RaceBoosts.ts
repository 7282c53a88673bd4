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

/** What stands for no section. */
export const NONE = 999999;

/** What strengthens the race's team, and what its sections pay once. */
export abstract class RaceBoosts extends IdleLoop {
  static readonly advSaveDataKey = "tournamentSave_adv_key";
  /** What the next advertisement is to bring. */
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
  /** The encounter whose buff is still to be told of, 0 for none. */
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

  /** A buff is told of when it comes: with the encounter's battle won, which may take several. */
  updatebuffInfos(infos: Iterable<EncounterBuff> | undefined, prediction?: Prediction): void {
    const before = this.endOfBuff;
    this.BuffInfos = infos ?? [];
    if (this.endOfBuff > before) {
      this.dispatchEvent(TournamentModuleEventType.showBuffTip);
      this.Buffpedid = 0;
    } else this.Buffpedid ||= prediction?.curId ?? 0;
    this.dispatchEvent(TournamentModuleEventType.updateBuffList);
  }

  /** When the boost ends that is still to be told of. */
  private get endOfBuff(): number {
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
    return this.areAdsLeft && TimerManager.Ins.getServerTime() > this.nextOffer;
  }

  /** The next offer comes some time after the last one; with the flag that time begins now. */
  saveAdvTimer(save = true): void {
    const now = TimerManager.Ins.getServerTime();
    if (save) UserCacheMgr.Ins.saveData(RaceBoosts.advSaveDataKey, { time: now });
    const raise = (): void => this.dispatchEvent(TournamentModuleEventType.updateAdvBtn);
    this.adAlarm.set(this.areAdsLeft && now <= this.nextOffer ? this.nextOffer + 1 : Infinity, raise);
    raise();
  }

  private get areAdsLeft(): boolean {
    const left = (ConfigMgr.getConstJson<number>("HangUpCompetitionAdsTimes") ?? 0) - (this.advInfo?.watchAdTimes ?? 0);
    return left > 0 && SDKMgr.Ins.hasAds && this.GetTournamentStage() === Stage.matchStage;
  }

  private get nextOffer(): number {
    let record = UserCacheMgr.Ins.getData<{ time: number }>(RaceBoosts.advSaveDataKey);
    if (!record) UserCacheMgr.Ins.saveData(RaceBoosts.advSaveDataKey, (record = { time: TimerManager.Ins.getServerTime() }));
    return record.time + (ConfigMgr.getConstJson<number>("HangUpCompetitionAdsBuffCD") ?? 7200);
  }

  /** What the next one brings of all that can still be had: drawn once, until it's watched or declined. */
  get adReward(): AdReward | undefined {
    const all = ConfigMgr.getConstJson<[type: AdReward, limit: number][]>("HangUpCompetitionAdsElevationType") ?? [];
    const left = all.filter(([type, limit]) => (this.advInfo?.typeTimes?.getValue(type) ?? 0) < limit);
    let useIndex = UserCacheMgr.Ins.getData<{ useIndex: number }>(RaceBoosts.advOfferKey)?.useIndex ?? -1;
    if (!left[useIndex]) {
      useIndex = Math.floor(Math.random() * left.length);
      UserCacheMgr.Ins.saveData(RaceBoosts.advOfferKey, { useIndex });
    }
    return left[useIndex]?.[0];
  }

  // Section rewards

  /** By section. */
  get level_rewardObj(): Record<number, readonly Triple[]> {
    const paying = HangUpCompetitionLO.rows.filter(({ rewards }) => rewards.triples.length);
    return Object.fromEntries(paying.map(({ id, rewards }) => [id, rewards.triples]));
  }

  /** The first section whose reward waits. */
  getMinCanProxyId(): number {
    const { record = 0, targeted } = this.challengeInfo ?? {};
    return this.firstPaying((id) => id <= record && !targeted?.contains(id));
  }

  /** The next one that the player hasn't passed. */
  getMinUnPassRewId(): number {
    return this.firstPaying((id) => id > (this.challengeInfo?.record ?? 0));
  }

  private firstPaying(fits: (id: number) => boolean): number {
    return Object.keys(this.level_rewardObj).map(Number).find(fits) ?? NONE;
  }
}
