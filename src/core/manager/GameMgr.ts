import { port } from "@/extension/basecore/port";
import { spread } from "@/extension/basecore/retryPause";
import { ins } from "@/extension/basecore/state";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { BaseLog } from "@/extension/log/BaseLog";
import { type SentRequest, Outcome } from "@/extension/socket/SentRequest";
import { SocketErrorMsgType } from "@/extension/socket/SocketErrorMsgType";
import { SocketEventType } from "@/extension/socket/SocketEventType";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import type { UnlockType_Common_Enum as UnlockType } from "@/proxy/proto/CommonProto";
import type { PingR_LoginGame_S2C } from "@/proxy/proto/LoginGameProto";
import { AgentEventType } from "../agent/AgentEventType";
import { AgentMgr, agentPorts } from "../agent/AgentMgr";
import { UserCacheMgr } from "../userCache/UserCacheMgr";
import { SDKMgr } from "../utils/SDKMgr";
import { ModuleMgr } from "./ModuleMgr";
import { SERVER_ZONE, startOfServerDay, toDeviceCalendar } from "@/rules/serverZone";
import { unlockTypesBy } from "@/rules/unlocks";
import { TimerManager } from "./TimerManager";
import { UIMgr } from "./UIMgr";
import { UnlockMgr } from "./UnlockMgr";

/** Functions that features provide to the running game. */
export const gamePorts = {
  /** Checks again which unlocked features can be announced. */
  recheckAnnouncements: port((_unlockTypes: readonly UnlockType[]): void => {}),
  reportRetained: port((): void => {}),
  /** Begins the new day, as when the server announces it. */
  announceDay: port((): void => {}),
  /** Lets services that survive a restart drop the data of this login. */
  beforeRestart: port((): void => {}),
  /** Restarts at the start scene, in the same page. */
  startAgain: port((): void => {}),
};

const PING_SECONDS = 5;

/** Connection, days and restart of the running game. */
export class GameMgr extends BaseLog {
  static get Ins(): GameMgr {
    return ins(GameMgr);
  }

  static getInstance(): GameMgr {
    return GameMgr.Ins;
  }

  readonly Timezone_Name = "UTC+8";
  readonly Timezone_NumName = "+08";
  readonly Timezone_Num = SERVER_ZONE;

  private inGame = false;
  private pingTimer = 0;
  /** Midnight of the last day that the game has begun. */
  private day = 0;
  /** Pings since a day has begun that the server hasn't announced. */
  private unannouncedPings = 0;
  /** After so many, some five minutes, the announcement counts as lost. Each client requests much then, so they don't all do it at once. */
  private readonly patience = spread(60);

  constructor() {
    super();
    AgentMgr.Ins.addListener(AgentEventType.LoginGameSuccess, this.connectGameServerSuccessHandler, this);
    AgentMgr.Ins.addListener(AgentEventType.LoginGameError, this.connectGameServerErrorHandler, this);
    SocketMgr.Ins.addListener(SocketEventType.ErrorMsg, this._onError, this);
  }

  gameStrat(): void {
    this.inGame = true;
    this.day = this.today;
  }

  exitGame(): void {
    this.inGame = false;
    AgentMgr.Ins.removeListener(AgentEventType.LoginGameSuccess, this.connectGameServerSuccessHandler, this);
    AgentMgr.Ins.removeListener(AgentEventType.LoginGameError, this.connectGameServerErrorHandler, this);
    SocketMgr.Ins.removeListener(SocketEventType.ErrorMsg, this._onError, this);
  }

  /** Keeps the connection alive and the clock right. */
  startPingSche(): void {
    this.stopPingSche();
    this.pingTimer = TimeMgr.Ins.callInterval(PING_SECONDS, () => this.pingTimeoutFunc());
  }

  stopPingSche(): void {
    TimeMgr.Ins.remove(this.pingTimer);
    this.pingTimer = 0;
  }

  pingTimeoutFunc(): void {
    if (!SocketMgr.Ins.isConnecting) return this.stopPingSche();
    this.ping();
    TimerManager.Ins.checkEntranceTime();
    this.unannouncedPings = this.hasMissedDay ? this.unannouncedPings + 1 : 0;
    if (this.unannouncedPings > this.patience) gamePorts.announceDay();
  }

  /** Sets the clock exactly to the server's, then calls back, unless the connection is lost. */
  syncClock(callback: () => void): void {
    this.ping({ exactly: true }).whenEnded((outcome) => {
      if (outcome !== Outcome.Lost) callback();
    });
  }

  private ping({ exactly = false } = {}): SentRequest {
    const sentAt = Date.now();
    const onReply = ({ serverTime }: PingR_LoginGame_S2C): void => {
      if (!serverTime) return;
      // The reply has travelled for half of the time.
      const travelSeconds = (Date.now() - sentAt) / 1000 / 2;
      TimerManager.Ins.setServerTime(serverTime + travelSeconds, exactly);
    };
    return agentPorts.proxies().LoginGame.PingRequest({ time: sentAt }, [onReply]);
  }

  connectGameServerSuccessHandler(): void {
    const { loginR, loginGameR } = AgentMgr.Ins;
    if (loginGameR?.serverTime) TimerManager.Ins.setServerTime(loginGameR.serverTime);
    if (loginR?.role?.playerId) UserCacheMgr.Ins.login(loginR.role.playerId);
    this.saveDate();
    this.startPingSche();
  }

  connectGameServerErrorHandler(): void {
    this.stopPingSche();
    if (this.inGame) UIMgr.Ins.open("NetRecontentView", UILayerType.Post);
  }

  /** Begins a new day of the server. Unlocks that depend on the day are checked before the controllers request their data. */
  _onPassDay(): void {
    if (!this.inGame) return;
    this.day = this.today;
    this.saveDate();
    const unlockTypes = unlockTypesBy("openDay");
    UnlockMgr.Ins.clearCacheByType(unlockTypes);
    ModuleMgr.Ins.updateData(true);
    gamePorts.recheckAnnouncements(unlockTypes);
    gamePorts.reportRetained();
  }

  /** Whether a day has begun that the server didn't announce, as during a lost connection. */
  get hasMissedDay(): boolean {
    return this.inGame && this.day < this.today;
  }

  _onError(_event: number, [kind, message, detail = ""]: EventArgs): void {
    if (kind === SocketErrorMsgType.SocketSidError) SDKMgr.Ins.customReportError(message, detail);
  }

  /** Shifts server seconds so that the device's calendar shows the date and time of the server's zone. */
  changeLocalTime(time: number): number {
    return toDeviceCalendar(time);
  }

  get timeZoneOffset(): number {
    return toDeviceCalendar(this.serverTime) - this.serverTime;
  }

  get serverTime(): number {
    return TimerManager.Ins.getServerTime();
  }

  /** For developers: the server's clock was put forward. */
  updateTimeDValue(seconds: number): void {
    TimerManager.Ins.shift(seconds);
  }

  /** Returns to the login, in the same page. */
  restart(): void {
    gamePorts.beforeRestart();
    UnlockMgr.Ins._beforeRestart();
    ModuleMgr.Ins.exitGame();
    this.stopPingSche();
    this.exitGame();
    gamePorts.startAgain();
  }

  private get today(): number {
    return startOfServerDay(this.serverTime);
  }

  private saveDate(): void {
    UserCacheMgr.Ins.setDateStr(TimerManager.Ins.getFormatBySecond4(this.serverTime));
  }
}

agentPorts.restart.fill(() => GameMgr.Ins.restart());
