import { HeroLO } from "@/config/hero";
import { BaseModule } from "@/core/manager/BaseModule";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { ReportType } from "@/core/nodeRecord/ReportTypeEnum";
import { MsgUtils } from "@/core/utils/MsgUtils";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { firstTime } from "@/extension/basecore/firstTime";
import { lasting } from "@/extension/basecore/state";
import type { EventArgs, IListener } from "@/extension/eventListener/Listener";
import { i18n } from "@/extension/language/i18n";
import { Outcome } from "@/extension/socket/SentRequest";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { UpdateMgr } from "@/extension/update/UpdateMgr";
import type { Vec3 } from "@/extension/utils/PosUtils";
import { UILayerType } from "@/extension/view/ViewEnums";
import { App } from "@/platform/app";
import { EBattleResult_Battle_Enum as Result, type EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import {
  type ChallengeInfo_HangUpSystem_S2C, HangUpSystemSectionType_HangUpSystem_Enum as SectionType, type TurretInfo_HangUpSystem_S2C,
  type UseTurretR_HangUpSystem_S2C,
} from "@/proxy/proto/HangUpSystemProto";
import type { HangUpSystemProxy } from "@/proxy/proxy/HangUpSystemProxy";
import { AI_TORCH_ENTITY_ID, BattleUserCmdType } from "@/rules/battle/BattleClientDef";
import { positionOf } from "@/rules/battle/entityId";
import { idleTables } from "@/rules/idleTables";
import { BagModule, BagModuleEventType } from "../bag/BagModule";
import { BattleMgr } from "../battle/BattleMgr";
import { BattleModule } from "../battle/BattleModule";
import { BattleUserCmdMgr } from "../battle/BattleUserCmdMgr";
import { BattleUtils } from "../battle/utils/BattleUtils";
import type { BattleEntityData } from "../battle/vos/BattleEntityData";
import type { BattleVo } from "../battle/vos/BattleVo";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { PopUp } from "../common/homecoming";
import { openScreen } from "../common/openScreen";
import { EHeroEventType } from "../hero/EHeroEventType";
import { HeroModule } from "../hero/HeroModule";
import { PlayerModule } from "../player/PlayerModule";
import { SummonerModule, SummonerModuleEventType } from "../summoner/SummonerModule";
import { SummonerUtils } from "../summoner/SummonerUtils";
import { attackersLives, HangUpBattleType, prepareRound, roundType, torchEntity } from "./idleRounds";

/** Seconds without a tap after which the player has stopped tapping. */
const CLICK_IDLE_TIME = 2;
/** Maximum seconds to wait for the next battle, and for its end. */
const BATTLE_WAIT = 30;
const LONGEST_BATTLE = 600;
/** Seconds to wait for a celebration that isn't on the screen. */
const CELEBRATION_WAIT = 3;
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

const hasCelebration = (): boolean => ["HangupBattleResultView", "HangupSectionPassView"].some((name) => UIMgr.Ins.isOpen(name));

const power = (): number => PlayerModule.Ins.playerInfo?.fightCap ?? 0;

/** Events that all idle battles have. Each controller has its own numbers for them. */
type Event =
  | "UpdateBtns" | "BattleStart" | "ChallengeInfoUpdate" | "TurretInfoUpdate" | "TipClickTimeout" | "HangupTorchItemChanged"
  | "CollectCoin";

type Requests =
  | "ChallengeRequest" | "DealBattleResultRequest" | "UseTurretRequest" | "RequestStartTurretRequest" | "RequestStopTurretRequest";

const loops = lasting(new Map<BattleType | undefined, () => IdleLoop>());

/** Returns the controller of a type of idle battle; none for other types. */
export const loopOf = (type?: BattleType): IdleLoop | undefined => loops.get(type)?.();

/** Runs short battles one after the other, through sections with several rounds. The player's torch stands behind the team. */
export abstract class IdleLoop extends BaseModule {
  abstract readonly battleType: BattleType;
  abstract readonly eventTypes: Readonly<Record<Event, number>>;
  /** Undefined until the server has sent it. */
  challengeInfo: ChallengeInfo_HangUpSystem_S2C | undefined;
  readonly battleData = new HangupBattleData();
  /** The power of the team that lost the last battle. */
  private beatenPower = -1;
  /** The last known line-up. */
  private knownLineUp: string | undefined;
  /** Position of the torch in the current battle. */
  rolePos: Vec3 = { x: 0, y: 0, z: 0 };
  /** Code of the active turret; 0 for none. */
  torochEnableCode = 0;
  /** Sends the result of the last fight, if it's still to be reported. The next fight comes after that. */
  protected sendResult?: () => void;
  protected isCelebrating = false;
  private hasTorchItem = false;
  private turretTimer = 0;
  private taps = 0;
  private lastTap = -CLICK_IDLE_TIME;
  private idleTimer = 0;

  static register(type: BattleType, loop: () => IdleLoop): void {
    loops.set(type, loop);
  }

  protected abstract get requests(): Pick<HangUpSystemProxy, Requests>;
  /** Code of the torch's face; 0 for none. */
  protected abstract get emoji(): number;
  /** Whether battles should run now. */
  protected abstract get areBattlesDue(): boolean;
  /** Whether the torch attacks by itself while it's fed. */
  readonly torchFights: boolean = true;
  /** Called when a battle is ready. */
  protected abstract showBattle(): void;
  /** Calls `open` for a view once the player sees the fights. */
  protected abstract whenWatched(view: string, open: () => void, kind: PopUp): void;
  /** Celebrates the victory over a boss, then calls `report`. */
  protected abstract celebrate(sectionID: number, data: { round: number; uuid: string; battleVo: BattleVo }, report: () => void): void;

  get sectionId(): number {
    return this.challengeInfo?.sectionId ?? 0;
  }

  /** Whether the last battle was lost, and the team's power hasn't changed since. */
  get isBeaten(): boolean {
    return this.beatenPower === power();
  }

  get tables(): ReturnType<typeof idleTables> {
    return idleTables(this.battleType);
  }

  override onEnterGame(): void {
    BagModule.Ins.addListener(BagModuleEventType.Update, this.bagItemUpdate, this);
    SummonerModule.Ins.addListener(SummonerModuleEventType.SummonerInfoUpdate, this.sendBattleTorchCmd, this);
    HeroModule.Ins.addListener(EHeroEventType.HeroListUpdate, this.onTeamUpdate, this);
    BattleMgr.Ins.addListener(this.battleType, this.battleRecived, this);
    UpdateMgr.Ins.addUpdateHandler(this);
    App.Ins.on("hide", () => this.isUnlocked && this.requests.RequestStopTurretRequest());
    App.Ins.on("show", () => this.isUnlocked && this.requests.RequestStartTurretRequest());
  }

  /** Starts the torch's dish again: a player who returned without a connection couldn't do so. */
  override onUpdateData(_newDay: boolean): void {
    if (this.areBattlesDue && !App.Ins.isHidden) this.requests.RequestStartTurretRequest();
  }

  protected get isUnlocked(): boolean {
    return !this.moduleId || UnlockMgr.Ins.checkPass(this.moduleId).allow;
  }

  notify(event: Event, ...args: EventArgs): void {
    (this as IListener).dispatchEvent(this.eventTypes[event], ...args);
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
    if (!battle || !section || !challengeInfo) return;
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

  /** Reports the result of a battle, after the celebration if a chapter was passed. */
  openResultView(uuid: string): boolean {
    const battleVo = BattleModule.Ins.getBattleByUUID(uuid)!;
    const { sectionId } = this;
    const { round = 1 } = this.challengeInfo ?? {};
    const { result } = battleVo;
    const isWon = result === Result.EBattleResultWin;
    this.beatenPower = isWon ? -1 : power();
    const victory = { battleUuid: uuid, livesList: attackersLives(battleVo, BattleUtils.GetCampByID) };
    const message = { result, clickNum: this.taps, ...(isWon && victory) };
    const report = (): void => {
      this.sendResult = undefined;
      this.requests.DealBattleResultRequest(message).whenEnded((outcome) => {
        // The team may have passed the section while the player was offline.
        if (outcome === Outcome.Refused) this.challenge();
        else if (outcome !== Outcome.Reply) this.sendResult = report;
      });
    };
    if (isWon && this.isBossBattle(sectionId, round)) {
      this.sendResult = report;
      this.isCelebrating = true;
      this.celebrate(sectionId, { round, uuid, battleVo }, () => {
        if (this.sendResult !== report) return;
        this.isCelebrating = false;
        report();
      });
    } else if (isWon || this.areBattlesDue) {
      report();
    }
    if (isWon) this.nodeReportChillangeSuccess(sectionId, round);
    this.taps = 0;
    this.battleData.reset();
    return false;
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
      openScreen(view, { sectionID, battleType, cb });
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

  /** Requests another battle if one doesn't come or doesn't end. */
  onUpdate(dt: number): void {
    const { battleData, isCelebrating } = this;
    if (!battleData.uuid) {
      battleData.timeout = isCelebrating && hasCelebration() ? 0 : battleData.timeout + dt;
      if (battleData.timeout <= (isCelebrating ? CELEBRATION_WAIT : BATTLE_WAIT)) return;
      this.isCelebrating = false;
      this.doBattleTimeout();
    } else if (battleData.startDt && TimeMgr.Ins.timestamp - battleData.startDt > LONGEST_BATTLE) {
      this.reBattle();
    }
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

  /** Restarts the fight for another team, unless it's won already and only its end is to be shown. */
  protected restartFight(): void {
    const { result, entityLifeResult } = BattleModule.Ins.getBattleByUUID(this.battleData.uuid) ?? {};
    if (result !== Result.EBattleResultWin || !entityLifeResult?.length) this.reBattle();
  }

  // The torch

  /** Returns the torch as an entity of a battle. */
  protected makeTorch(): BattleEntityData {
    return torchEntity({
      battleType: this.battleType,
      playerId: PlayerModule.Ins.playerId,
      code: this.torochEnableCode,
      enable: this.torchFights && this.torochEnableCode > 0,
      attack: SummonerModule.Ins.clickAttack,
      endTime: this.challengeInfo?.turretList?.endDt ?? 0,
      emoji: this.emoji,
      visible: UnlockMgr.Ins.checkPass(Feature.HangUpSystemTurret).allow,
      dermaCode: SummonerModule.Ins.info?.dermaCode ?? 0,
      model: SummonerUtils.getSummonerModel(),
      modelScale: SummonerUtils.getSummonerScale(),
    });
  }

  useTurret(code: number): void {
    this.requests.UseTurretRequest({ code, num: 1 }, [{ code }]);
  }

  onTorchFed({ turret }: UseTurretR_HangUpSystem_S2C, code: number): void {
    if (turret) this.updateTurretInfo(turret);
    const row = this.tables.Turret.get(code);
    const name = row?.cost.entites.get(0)?.name ?? "";
    if (row) MsgUtils.Ins.addMidMsg(`${name}${i18n("生效时间增加")}${Math.floor(row.duration / 60)}${i18n("分钟")}`);
  }

  updateTurretInfo({ code, endDt }: TurretInfo_HangUpSystem_S2C): void {
    if (this.challengeInfo) this.challengeInfo.turretList = { code, endDt };
    this.checkTurret();
    this.notify("TurretInfoUpdate");
  }

  checkHasTorchItem(): boolean {
    return this.hasTorchItem;
  }

  /** Updates the torch in the current battle. */
  sendBattleTorchCmd(): void {
    const args = {
      entityID: AI_TORCH_ENTITY_ID, attack: SummonerModule.Ins.clickAttack, emoji: this.emoji, code: this.torochEnableCode,
    };
    BattleUserCmdMgr.Ins.push(this.battleType, { type: BattleUserCmdType.TORCH_ATTACK_CHANGED, args });
  }

  protected checkTurret(): void {
    const { code = 0, endDt = 0 } = this.challengeInfo?.turretList ?? {};
    const remainingSeconds = endDt - TimerManager.Ins.getServerTime();
    const oldCode = this.torochEnableCode;
    this.torochEnableCode = remainingSeconds > 0 ? code : 0;
    TimeMgr.Ins.remove(this.turretTimer);
    if (remainingSeconds > 0) this.turretTimer = TimeMgr.Ins.callLater(remainingSeconds, () => this.updateTurretInfo({ code, endDt }));
    if (this.torochEnableCode !== oldCode) this.onTurretChange();
  }

  protected onTurretChange(): void {
    this.sendBattleTorchCmd();
  }

  protected bagItemUpdate(): void {
    const hasTorchItem = this.tables.Turret.rows.some(({ cost }) => EntityDataLoader.Ins.checkEnough(cost.triples));
    if (hasTorchItem === this.hasTorchItem) return;
    this.hasTorchItem = hasTorchItem;
    this.notify("HangupTorchItemChanged");
  }

  // Taps

  addClickNum(): void {
    this.taps++;
    this.lastTap = TimeMgr.Ins.realTime;
    SDKMgr.Ins.nodeRecord(ReportType.ClickAttackFirst);
    TimeMgr.Ins.remove(this.idleTimer);
    this.idleTimer = TimeMgr.Ins.callLater(CLICK_IDLE_TIME, () => this.notify("TipClickTimeout"));
  }

  get isClickTimeout(): boolean {
    return TimeMgr.Ins.realTime - this.lastTap >= CLICK_IDLE_TIME;
  }
}
