import { ConfigMgr } from "@/core/config/ConfigMgr";
import { BaseModule } from "@/core/manager/BaseModule";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { DAY, startOfServerWeek, WEEK } from "@/rules/serverZone";
import { TimerManager } from "@/core/manager/TimerManager";
import { secondsOfDay, type TimeOfDay } from "@/core/manager/WeeklySchedule";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { ins } from "@/extension/basecore/state";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { isSilenced, Occasions } from "../common/Occasions";
import { openMode } from "../entrance/PveEntranceConfig";

export enum TournamentStageType {
  signUpStage = 0,
  readyStage = 1,
  matchStage = 2,
  endStage = 3,
  waitStage = 4,
}

export enum TournamentStageTimeType {
  signUp_BeginTime = 0,
  signUp_EndTime = 1,
  matchBeginTime = 2,
  matchEndTime = 3,
  nextSignUpTime = 4,
}

const jumpToTournamentView = (): void => openMode("TournamentEntranceView");

export enum TournamentModuleEventType {
  UpdateBtns = 0,
  BattleStart = 1,
  BattleEnd = 2,
  InfoUpdate = 3,
  ChallengeInfoUpdate = 4,
  TurretInfoUpdate = 5,
  TipClickTimeout = 6,
  HangupTorchItemChanged = 7,
  ExitGame = 8,
  UpdateSignUpBtn = 9,
  OpenPopView = 10,
  updateInspireView = 11,
  updateInspireLevel = 12,
  StageInfoUpdate = 13,
  updateBuffList = 14,
  showBuffTip = 15,
  /** (1, amount) shows coins, (0) hides them. */
  CollectCoin = 16,
  buffBtnTip = 17,
  updateAdvBtn = 18,
}

/** The weekly clearing race across servers. */
@MVCRegister
export class TournamentModule extends BaseModule {
  static get Ins(): TournamentModule {
    return ins(TournamentModule);
  }

  static readonly tournamentSaveDataKey = "tournamentSaveDataKey_Down";
  static readonly popKey = "TournamentPop";

  challengeInfo: { sectionId?: number; turretList?: { code?: number; endDt?: number } } | undefined;
  info: { hadEnrolled: boolean } | undefined;

  private taps = 0;

  /** The player has enrolled this week. */
  get SignUpStage(): boolean {
    return !!this.info?.hadEnrolled;
  }

  addClickNum(): void {
    this.taps++;
  }

  /** No race has begun that a torch could be fed in. */
  checkHasTorchItem(): boolean {
    return false;
  }

  GetTournamentStage(): TournamentStageType {
    const now = TimerManager.Ins.getServerTime() * 1000;
    const at = (point: TournamentStageTimeType): number => this.getStageTime(point)?.getTime() ?? Infinity;
    const { signUp_BeginTime, signUp_EndTime, matchBeginTime, matchEndTime } = TournamentStageTimeType;
    if (now < at(signUp_BeginTime) || now > at(matchEndTime)) return TournamentStageType.endStage;
    if (now <= at(signUp_EndTime)) return TournamentStageType.signUpStage;
    return now < at(matchBeginTime) ? TournamentStageType.readyStage : TournamentStageType.matchStage;
  }

  /** A point of this week's calendar; none without a calendar, nor for a next sign-up while this week's race is on. */
  getStageTime(point: TournamentStageTimeType): Date | undefined {
    const points = ConfigMgr.getConstJson<[day: number, ...time: TimeOfDay][]>("HangUpCompetitionRoundTime");
    const now = TimerManager.Ins.getServerTime();
    const monday = startOfServerWeek(now);
    const at = (index: number): number | undefined => {
      const [day, ...time] = points?.[index] ?? [];
      return day && time.length === 3 ? monday + (day - 1) * DAY + secondsOfDay(time as unknown as TimeOfDay) : undefined;
    };
    let time = at(point);
    if (point === TournamentStageTimeType.nextSignUpTime) {
      const [begin = Infinity, end = Infinity] = [at(TournamentStageTimeType.signUp_BeginTime), at(TournamentStageTimeType.matchEndTime)];
      time = now <= begin ? begin : now >= end ? begin + WEEK : undefined;
    }
    return time && Number.isFinite(time) ? new Date(time * 1000) : undefined;
  }

  /** Invites who hasn't enrolled, as long as that is possible. */
  OpenPopView(): void {
    const isDue = (): boolean => {
      const isOn = [TournamentStageType.signUpStage, TournamentStageType.matchStage].includes(this.GetTournamentStage());
      return isOn && !this.SignUpStage && !isSilenced(TournamentModule.popKey);
    };
    const first = ConfigMgr.getConstJson<number>("HangUpCompetitionFirstStartTime") ?? 0;
    if (!UnlockMgr.Ins.checkPass(Feature.HangUpCompetition).allow || TimerManager.Ins.getServerTime() < first) return;
    if (isDue()) Occasions.Ins.offer("TournamentPopView", isDue);
  }

  override onEnterGame(): void {
    JumpMgr.Ins.addModuleJumpConfig(Feature.HangUpCompetition, jumpToTournamentView);
    Occasions.Ins.register("TournamentPopView");
    this.addListener(TournamentModuleEventType.OpenPopView, this.OpenPopView, this);
  }
}
