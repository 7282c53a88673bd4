import { BaseModule } from "@/core/manager/BaseModule";
import { TimerManager } from "@/core/manager/TimerManager";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { ReportType } from "@/core/nodeRecord/ReportTypeEnum";
import { MsgUtils } from "@/core/utils/MsgUtils";
import { SDKMgr } from "@/core/utils/SDKMgr";
import type { EventArgs, IListener } from "@/extension/eventListener/Listener";
import { i18n } from "@/extension/language/i18n";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { App } from "@/platform/app";
import type { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type {
  ChallengeInfo_HangUpSystem_S2C, TurretInfo_HangUpSystem_S2C, UseTurretR_HangUpSystem_S2C,
} from "@/proxy/proto/HangUpSystemProto";
import type { HangUpSystemProxy } from "@/proxy/proxy/HangUpSystemProxy";
import { AI_TORCH_ENTITY_ID, BattleUserCmdType } from "@/rules/battle/BattleClientDef";
import { idleTables } from "@/rules/idleTables";
import { BagModule, BagModuleEventType } from "../bag/BagModule";
import { BattleUserCmdMgr } from "../battle/BattleUserCmdMgr";
import type { BattleEntityData } from "../battle/vos/BattleEntityData";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { PlayerModule } from "../player/PlayerModule";
import { SummonerModule, SummonerModuleEventType } from "../summoner/SummonerModule";
import { SummonerUtils } from "../summoner/SummonerUtils";
import { torchEntity } from "./idleRounds";

/** Seconds without a tap after which the player has stopped tapping. */
const CLICK_IDLE_TIME = 2;

/** Events that all idle battles have. Each controller has its own numbers for them. */
type Event =
  | "UpdateBtns" | "BattleStart" | "ChallengeInfoUpdate" | "TurretInfoUpdate" | "TipClickTimeout" | "HangupTorchItemChanged"
  | "CollectCoin";

type Requests =
  | "ChallengeRequest" | "DealBattleResultRequest" | "UseTurretRequest" | "RequestStartTurretRequest" | "RequestStopTurretRequest";

/** The torch that stands behind the team in idle battles. It fires at taps, and by itself while a dish feeds it. */
export abstract class IdleTorch extends BaseModule {
  abstract readonly battleType: BattleType;
  abstract readonly eventTypes: Readonly<Record<Event, number>>;
  /** Whether the torch attacks by itself while it's fed. */
  readonly torchFights: boolean = true;
  /** Undefined until the server has sent it. */
  challengeInfo: ChallengeInfo_HangUpSystem_S2C | undefined;
  /** Code of the active turret; 0 for none. */
  torochEnableCode = 0;
  /** Taps since the last result. */
  protected taps = 0;
  private hasTorchItem = false;
  private turretTimer = 0;
  private lastTap = -CLICK_IDLE_TIME;
  private idleTimer = 0;

  protected abstract get requests(): Pick<HangUpSystemProxy, Requests>;
  /** Code of the torch's face; 0 for none. */
  protected abstract get emoji(): number;
  /** Whether battles should run now. */
  protected abstract get areBattlesDue(): boolean;

  get tables(): ReturnType<typeof idleTables> {
    return idleTables(this.battleType);
  }

  override onEnterGame(): void {
    BagModule.Ins.addListener(BagModuleEventType.Update, this.bagItemUpdate, this);
    SummonerModule.Ins.addListener(SummonerModuleEventType.SummonerInfoUpdate, this.sendBattleTorchCmd, this);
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

  // Dishes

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
    this.requests.UseTurretRequest({ code, num: 1 }, [{ code }]).allowsEqual = true;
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
