import { retryPause } from "@/extension/basecore/retryPause";
import { httpParams } from "@/extension/http/HttpMgr";
import { LogMgr } from "@/extension/log/LogMgr";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { watchFaults } from "@/platform/faults";
import { AgentConfig } from "../agent/AgentConfig";
import { HostType } from "../agent/AgentEventType";
import { GameHttp, httpSession } from "../http/GameHttp";
import { UserCacheMgr } from "../userCache/UserCacheMgr";
import type { BaseSDK, SdkRecord } from "../utils/sdks/BaseSDK";
import { roleRecord } from "../utils/sdks/roleRecord";
import { GameReportConfig, type ReportConfig, ReportLimit, ReportType } from "./ReportTypeEnum";

/** Seconds during which reports are collected for one request. */
const COLLECTING_SECONDS = 1;
/** Maximum length of each error text, in characters. They are sent in a URL. */
const MAX_LENGTH = 1000;
/** Most errors sent that differ only in their numbers. */
const MAX_ALIKE = 5;
/** How often an error without an answer is sent again: many happen while the network is away. */
const RETRIES = 3;
/** Seconds until the first of these tries. */
const RETRY_SECONDS = 60;

/** Whether a report is sent only once. Reports on the role are repeated, to keep the platform's name and level current. */
const isOnce = (id: ReportType, { isRepeat }: ReportConfig): boolean =>
  !isRepeat && (id < ReportType.CreateRole || id > ReportType.SelectServer);

/** Sends data reports and error reports to the platform and to the account server. */
export class Reports {
  /** Marks reports that the platform's analytics get too. */
  static readonly FirebaseLogRecord = "FirebaseLogRecord";

  /** Whether a request is already planned. */
  private needNodeRecrod = false;
  private readonly NodeRecordCacheStr = "NodeRecordCacheStr";
  /** The errors sent, by their text without numbers. */
  private readonly _reportedErrorMap = new Map<string, Set<string>>();
  /** From this report on, the player's id is known. */
  private readonly _hasPlayerIdMinType = ReportType.RequireConnectGameServer;
  /** Ids of the reports that have been sent for the player. */
  private _nodeRecordMap: Set<number> | undefined;
  private waiting: [id: number, player: string, ...data: SdkRecord[]][] = [];
  /** Reports for the platform until it is ready. Undefined from then on. */
  private held: SdkRecord[] | undefined = [];
  private stopWatching: (() => void)[] = [];

  constructor(private readonly sdk: () => BaseSDK) {}

  send(id: number, data?: SdkRecord): void {
    const config = (GameReportConfig as Partial<Record<number, ReportConfig>>)[id];
    if (!config || (isOnce(id, config) && !this.isFirst(id))) return;
    if (config.reportLimit !== ReportLimit.OnlyHome) {
      const log = config.isFirebase && { log: Reports.FirebaseLogRecord };
      const report = { type: id, name: ReportType[id], ...log, ...roleRecord(), data };
      if (this.held) this.held.push(report);
      else this.sdk().gameReport(report);
    }
    if (config.reportLimit === ReportLimit.OnlySdk) return;
    const playerId = id >= this._hasPlayerIdMinType ? roleRecord().role_id : "";
    this.waiting.push(data ? [id, playerId, data] : [id, playerId]);
    this.sendLater();
  }

  platformReady(): void {
    const { held = [] } = this;
    this.held = undefined;
    for (const report of held) this.sdk().gameReport(report);
  }

  /** Sends each error only once, and few alike: thousands of players may have one each second. `source` says where it happened. */
  sendError(message: string, details: string, source: Record<string, string> = {}): void {
    const kind = message.replace(/\d+/g, "");
    const alike = this._reportedErrorMap.get(kind) ?? new Set();
    if (alike.has(message) || alike.size === MAX_ALIKE) return;
    this._reportedErrorMap.set(kind, alike.add(message));
    const error = { message: message.slice(0, MAX_LENGTH), details: details.slice(0, MAX_LENGTH) };
    this.sendToPublisher({ action: "error_record", ...source, ...error }, RETRIES);
  }

  /** Reports of these errors name the player and the version, so that complaints lead to them. */
  watchErrors(): void {
    const report = (message: string, details: string): void =>
      this.sendError(message, details, { role_id: roleRecord().role_id, version: AgentConfig.Ins.numC });
    this.stopWatching = [
      watchFaults(report),
      LogMgr.watchErrors((values) => {
        const error = values.find((value) => value instanceof Error);
        report(values.join(" "), error?.stack ?? "");
      }),
    ];
  }

  clear(): void {
    this._nodeRecordMap = undefined;
  }

  dispose(): void {
    for (const stop of this.stopWatching) stop();
  }

  /** Whether a report is new: for the device up to the start of the game, later for the player. */
  private isFirst(id: number): boolean {
    const cache = UserCacheMgr.Ins;
    const key = this.NodeRecordCacheStr;
    if (id <= ReportType.StartGameLogic) {
      const sentByDevice = cache.getGlobalData<number[]>(key) ?? [];
      if (sentByDevice.includes(id)) return false;
      cache.saveGlobalData(key, [...sentByDevice, id]);
      return true;
    }
    this._nodeRecordMap ??= new Set(cache.getData<number[]>(key));
    if (this._nodeRecordMap.has(id)) return false;
    this._nodeRecordMap.add(id);
    cache.saveData(key, [...this._nodeRecordMap]);
    return true;
  }

  private sendLater(): void {
    if (this.needNodeRecrod) return;
    this.needNodeRecrod = true;
    TimeMgr.Ins.callLater(COLLECTING_SECONDS, () => {
      this.needNodeRecrod = false;
      // A request can't be signed without a session.
      if (!httpSession().osCode) return this.sendLater();
      this.sendToPublisher({ action: "node_record", records: JSON.stringify(this.waiting.splice(0)) });
    });
  }

  private sendToPublisher(values: Record<string, string>, retries = 0): void {
    if (!AgentConfig.Ins.getHost(HostType.Center)) return;
    GameHttp.get(HostType.Center, httpParams(values), (error) => {
      if (!error || !retries) return;
      const pause = retryPause(RETRIES - retries + 1, RETRY_SECONDS, Infinity);
      TimeMgr.Ins.callLater(pause, () => this.sendToPublisher(values, retries - 1));
    });
  }
}
