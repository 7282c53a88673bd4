import { HeroLO } from "@/config/hero";
import { UIMgr } from "@/core/manager/UIMgr";
import { ReportType } from "@/core/nodeRecord/ReportTypeEnum";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { firstTime } from "@/extension/basecore/firstTime";
import { lasting } from "@/extension/basecore/state";
import { Outcome } from "@/extension/socket/SentRequest";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { UpdateMgr } from "@/extension/update/UpdateMgr";
import type { Vec3 } from "@/extension/utils/PosUtils";
import { UILayerType } from "@/extension/view/ViewEnums";
import { App } from "@/platform/app";
import { EBattleResult_Battle_Enum as Result, type EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { HangUpSystemSectionType_HangUpSystem_Enum as SectionType } from "@/proxy/proto/HangUpSystemProto";
import { positionOf } from "@/rules/battle/entityId";
import { BattleMgr } from "../battle/BattleMgr";
import { BattleModule } from "../battle/BattleModule";
import type { BattleVo } from "../battle/vos/BattleVo";
import { PopUp } from "../common/homecoming";
import { openScreen } from "../common/openScreen";
import { EHeroEventType } from "../hero/EHeroEventType";
import { HeroModule } from "../hero/HeroModule";
import { PlayerModule } from "../player/PlayerModule";
import { attackersLives, HangUpBattleType, prepareRound, roundType } from "./idleRounds";
import { IdleTorch } from "./IdleTorch";

/** Maximum seconds to wait for the next battle, and for its end. */
const BATTLE_WAIT = 30;
const LONGEST_BATTLE = 600;
/** Seconds to wait for a celebration that isn't on the screen. */
export const CELEBRATION_WAIT = 3;
/** Seconds from the end of a celebration to the report. */
const REPORT_DELAY = 0.4;

/** The current idle battle. */
export class HangupBattleData {
  uuid = "";
  startDt = 0;
  /** Seconds without a battle. */
  timeout = 0;

  reset(): void {
    Object.assign(this, { uuid: "", startDt: 0, timeout: 0 });
  }
}

/** A won battle, for its celebration. */
interface Victory {
  round: number;
  uuid: string;
  battleVo: BattleVo;
}

const hasCelebration = (): boolean => ["HangupBattleResultView", "HangupSectionPassView"].some((name) => UIMgr.Ins.isOpen(name));

const power = (): number => PlayerModule.Ins.playerInfo?.fightCap ?? 0;

const loops = lasting(new Map<BattleType | undefined, () => IdleLoop>());

/** Returns the controller of a type of idle battle; none for other types. */
export const loopOf = (type?: BattleType): IdleLoop | undefined => loops.get(type)?.();

/** Runs short battles one after the other, through sections with several rounds. */
export abstract class IdleLoop extends IdleTorch {
  readonly battleData = new HangupBattleData();
  /** Position of the torch in the current battle. */
  rolePos: Vec3 = { x: 0, y: 0, z: 0 };
  /** Sends the result of the last fight, if it's still to be reported. The next fight comes after that. */
  protected sendResult?: () => void;
  protected isCelebrating = false;
  /** The power of the team that lost the last battle. */
  private beatenPower = -1;
  /** The last known line-up. */
  private knownLineUp: string | undefined;

  static register(type: BattleType, loop: () => IdleLoop): void {
    loops.set(type, loop);
  }

  /** Called when a battle is ready. */
  protected abstract showBattle(): void;
  /** Calls `open` for a view once the player sees the fights. */
  protected abstract whenWatched(view: string, open: () => void, kind: PopUp): void;
  /** Celebrates the victory over a boss, then calls `report`. */
  protected abstract celebrate(sectionID: number, victory: Victory, report: () => void): void;

  get sectionId(): number {
    return this.challengeInfo?.sectionId ?? 0;
  }

  /** Whether the last battle was lost, and the team's power hasn't changed since. */
  get isBeaten(): boolean {
    return this.beatenPower === power();
  }

  override onEnterGame(): void {
    super.onEnterGame();
    HeroModule.Ins.addListener(EHeroEventType.HeroListUpdate, this.onTeamUpdate, this);
    BattleMgr.Ins.addListener(this.battleType, this.battleRecived, this);
    UpdateMgr.Ins.addUpdateHandler(this);
    // The player may be closing the game: later his victory can't be reported any more.
    App.Ins.on("hide", () => this.reportVictory());
  }

  // Battles

  getRoundType(section: number, round: number): HangUpBattleType {
    return roundType(section, round, this.tables.Section.get(section)?.round?.length ?? 0);
  }

  isBossBattle(section: number, round: number): boolean {
    return this.getRoundType(section, round) === HangUpBattleType.ChapterBoss;
  }

  /** Requests the next fight. If the last one hasn't been reported, that is done first. */
  challenge(): void {
    if (!this.areBattlesDue || this.isCelebrating) return;
    if (this.sendResult) this.sendResult();
    else this.requests.ChallengeRequest();
  }

  /** Prepares a battle from the server, or ends it if it comes too late. */
  battleRecived(_type: number, [uuid]: [string]): void {
    if (!this.areBattlesDue) return BattleMgr.Ins.endBattle(uuid);
    const battle = BattleModule.Ins.getBattleByUUID(uuid);
    const { challengeInfo, tables } = this;
    const section = tables.Section.get(this.sectionId);
    if (!battle || !challengeInfo) return;
    if (!section) return this.logErrorOnce("no tables for section", this.sectionId);
    const { round = 1 } = challengeInfo;
    this.sendResult = undefined;
    this.isCelebrating = false;
    this.battleData.reset();
    this.battleData.uuid = uuid;
    this.battleData.startDt = TimeMgr.Ins.timestamp;
    if (section.sectionType !== SectionType.Normal) this.bagItemUpdate();
    const torch = this.makeTorch();
    const creeps = tables.Creeps.get(section.round?.get(round - 1) ?? 0);
    const background = tables.Chapter.get(section.chapterID)?.background ?? "";
    battle.clientKey = BattleModule.Ins.cacheCustomParams(prepareRound(battle, { section, round, creeps, background, torch }));
    this.rolePos = torch.pos;
    this.showBattle();
  }

  // Results

  /** Reports the result of a battle, after the celebration if a chapter was passed. */
  openResultView(uuid: string): boolean {
    const battleVo = BattleModule.Ins.getBattleByUUID(uuid)!;
    const { sectionId } = this;
    const { round = 1 } = this.challengeInfo ?? {};
    const isWon = battleVo.result === Result.EBattleResultWin;
    this.beatenPower = isWon ? -1 : power();
    const report = this.reporterOf(battleVo);
    if (isWon && this.isBossBattle(sectionId, round)) this.celebrateFirst(sectionId, { round, uuid, battleVo }, report);
    else if (isWon || this.areBattlesDue) report();
    if (isWon) this.nodeReportChillangeSuccess(sectionId, round);
    this.taps = 0;
    this.battleData.reset();
    return false;
  }

  /** Returns a function that reports a battle's result. Unless the server answers, the next `challenge` calls it again. */
  private reporterOf(battle: BattleVo): () => void {
    const { uuid, result } = battle;
    const victory = { battleUuid: uuid, livesList: attackersLives(battle) };
    const message = { result, clickNum: this.taps, ...(result === Result.EBattleResultWin && victory) };
    const report = (): void => {
      this.sendResult = undefined;
      this.requests.DealBattleResultRequest(message).whenEnded((outcome) => {
        // The team may have passed the section while the player was offline.
        if (outcome === Outcome.Refused) this.challenge();
        else if (outcome !== Outcome.Reply) this.sendResult = report;
      });
    };
    return report;
  }

  private celebrateFirst(section: number, victory: Victory, report: () => void): void {
    this.sendResult = report;
    this.isCelebrating = true;
    this.celebrate(section, victory, () => {
      if (this.sendResult !== report) return;
      this.isCelebrating = false;
      report();
    });
  }

  /** Reports a victory before its celebration is over, or even its fight. The next fight then begins behind that. */
  private reportVictory(): void {
    if (this.isWon) BattleMgr.Ins.showBattleResulet(this.battleData.uuid);
    if (!this.isCelebrating) return;
    this.isCelebrating = false;
    this.sendResult?.();
  }

  /** Returns the picture of a section's chapter. */
  protected pictureOf(section: number): string {
    const { Chapter, Section } = this.tables;
    return Chapter.get(Section.get(section)?.chapterID ?? 0)?.img ?? "";
  }

  /** Shows the picture of a passed chapter, if it has one, then calls `then` in any case. */
  protected showPassedChapter(sectionID: number, then?: () => void): void {
    const { battleType } = this;
    const view = "HangupSectionPassView";
    const cb = firstTime(() => {
      openScreen("HangupSectionPassEffect", undefined, UILayerType.Post);
      then?.();
    });
    if (!this.pictureOf(sectionID)) return cb();
    const show = (): void => {
      // Also called if the view fails to open or is closed early.
      UIMgr.Ins.whenClosed(view, cb);
      const team = [...this.team].flatMap(({ uuid }) => HeroModule.Ins.getHero(uuid) ?? []);
      openScreen(view, { sectionID, battleType, team, cb });
    };
    this.whenWatched(view, show, PopUp.Sequel);
  }

  protected reportLater(report: () => void): void {
    TimeMgr.Ins.callLater(REPORT_DELAY, report);
  }

  /** Reports each round of the first three sections, the fourth section as a whole, and later every win. */
  private nodeReportChillangeSuccess(section: number, round: number): void {
    if (section > 4) return SDKMgr.Ins.nodeRecord(ReportType.ChallengeSucc, { section });
    const isLastRound = round === this.tables.Section.get(section)?.round?.length;
    if (section === 4 && !isLastRound) return;
    const name = section === 4 ? "Challenge4Succ" : `Challenge${section}_${round}Succ`;
    const id = ReportType[name as keyof typeof ReportType];
    if (id) SDKMgr.Ins.nodeRecord(id);
  }

  // Lost and endless battles

  /** Requests another battle if one doesn't come or doesn't end. */
  onUpdate(dt: number): void {
    const { uuid, startDt } = this.battleData;
    if (!uuid) this.waitForBattle(dt);
    else if (startDt && TimeMgr.Ins.timestamp - startDt > LONGEST_BATTLE) this.reBattle();
  }

  private waitForBattle(dt: number): void {
    const { battleData, isCelebrating } = this;
    battleData.timeout = isCelebrating && hasCelebration() ? 0 : battleData.timeout + dt;
    if (battleData.timeout <= (isCelebrating ? CELEBRATION_WAIT : BATTLE_WAIT)) return;
    this.isCelebrating = false;
    this.doBattleTimeout();
  }

  doBattleTimeout(): void {
    this.battleData.reset();
    this.challenge();
  }

  /** Cancels the current fight, if there is one, and requests a new one. */
  reBattle(): void {
    const { uuid } = this.battleData;
    if (!uuid) return;
    this.battleData.reset();
    BattleMgr.Ins.endBattle(uuid);
    this.challenge();
  }

  // The team

  /** The heroes who fight here, with their positions. */
  protected get team(): Iterable<{ uuid?: string; pos?: number }> {
    return HeroModule.Ins.getOnPosHerosInfo();
  }

  /** Returns what identifies a hero. It doesn't change with the stars, so that a new star doesn't restart the fight. */
  protected identityOf(code = 0): number {
    return HeroLO.get(code)?.subType ?? code;
  }

  /** Returns a text that identifies a line-up. */
  private lineUpKey(team: readonly { position: number; code?: number }[]): string {
    return team.map(({ position, code }) => `${position} ${this.identityOf(code)}`).sort().join();
  }

  /** Restarts the fight with a changed team, unless the battle has that team already. */
  onTeamUpdate(): void {
    const oldLineUp = this.knownLineUp;
    const heroes = Array.from(this.team, ({ uuid, pos = 0 }) => ({ position: pos, code: HeroModule.Ins.getHero(uuid)?.code }));
    const lineUp = this.lineUpKey(heroes);
    this.knownLineUp = lineUp;
    const battle = BattleModule.Ins.getBattleByUUID(this.battleData.uuid);
    if (!battle || oldLineUp === undefined || lineUp === oldLineUp) return;
    const { entities = [] } = battle.teams.get(0) ?? {};
    const fighters = Array.from(entities, ({ entityId = 0, code }) => ({ position: positionOf(entityId), code }));
    if (lineUp !== this.lineUpKey(fighters)) this.restartFight();
  }

  /** Whether the fight is won already, and only its end is to be shown. */
  private get isWon(): boolean {
    const { result, entityLifeResult } = BattleModule.Ins.getBattleByUUID(this.battleData.uuid) ?? {};
    return result === Result.EBattleResultWin && !!entityLifeResult?.length;
  }

  /** Restarts the fight for another team, unless it's won. */
  protected restartFight(): void {
    if (!this.isWon) this.reBattle();
  }
}
