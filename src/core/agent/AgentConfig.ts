import { RefClass } from "@/extension/basecore/ClassUtils";
import { port } from "@/extension/basecore/port";
import { retryPause } from "@/extension/basecore/retryPause";
import { ins } from "@/extension/basecore/state";
import { HttpMgr, httpParams } from "@/extension/http/HttpMgr";
import { i18n } from "@/extension/language/i18n";
import { BaseLog } from "@/extension/log/BaseLog";
import { LogMgr } from "@/extension/log/LogMgr";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { App } from "@/platform/app";
import { host, type LaunchRecord } from "@/platform/host";
import { reloadIfAgentChanged } from "@/platform/loadWithRetry";
import { CLIENT_TYPE } from "../constant/ClientEnum";
import { EncodeUtils } from "../http/EncodeUtils";
import { HostType } from "./AgentEventType";
import { LoginStageType, setLoginStage } from "./LoginStageType";

const NATIVE = [CLIENT_TYPE.Native, CLIENT_TYPE.iOS, CLIENT_TYPE.Android];
/** Seconds until the first retry. */
const RETRY_SECONDS = 0.5;
/** The player is told of failures that go on for so long. */
const SECONDS_TO_SHOW = 2;

interface RemoteConfig {
  gameConfig?: string;
  numR?: string;
  configNum?: string | number;
  http_server?: string;
  http_server_backup?: string;
  res_host?: string;
}

interface ConfigReply {
  data?: RemoteConfig;
}

export interface AgentUpdate {
  http_server?: string;
  agentCode: string;
  project?: string;
  channel: string;
  account: string;
}

/** Functions that the session and the platform provide for the client's start. */
export const startPorts = {
  /** Sets a part of the key that signs the session's requests. */
  setProject: port((_project: string) => {}),
  /** Called after each request for the remote switches. */
  onSwitchesRequested: port(() => {}),
  onConfigured: port((_data: RemoteConfig) => {}),
  login: port((_account: string, _channel: string) => {}),
};

/** Starts the hot update of a native build. Returns false if the remote version needs none. */
export const hotUpdate = port((_numR: string): boolean => false);
/** Resource version of a native build. */
export const localVersion = port((): string => AgentConfig.Ins.numR);
/** Returns the bundles that a small package of a version doesn't contain. */
export const excludedBundles = port((_numR: string): string[] => []);
/** Asks the player to restart into a newer version. */
export const askRestart = port((_text: string): void => {});

/** Where the client was launched and how it is configured. */
@RefClass
export class AgentConfig extends BaseLog {
  static get Ins(): AgentConfig {
    return ins(AgentConfig);
  }

  readonly allHost = new Map<HostType, string>();
  /** Version of the code. */
  numC = "";
  /** Version of the resources. */
  numR = "";
  /** Version of the configuration tables. */
  configNum = "";
  /** Number of the native package. */
  baoNum = "";
  resHost = "";
  AGENT_CODE = "";
  /** Players log in at the platform, not with an account of the game. */
  useThirdSystem = false;
  clientType: number = CLIENT_TYPE.H5;
  loginChannelType = 0;
  gameConfig: Record<string, unknown> = {};
  /** A native package of the newer kind, which has a `baoNum`. */
  isNew = false;
  loadAgentSucc = false;
  private failures = 0;
  /** When the first of them came. */
  private failedAt = 0;
  private retryTimer = 0;

  constructor() {
    super();
    this.readLaunchRecord();
  }

  get agent(): LaunchRecord | undefined {
    return host.now.agent;
  }

  get isNative(): boolean {
    return NATIVE.includes(this.clientType);
  }

  /** The version of the resources, by its other name. */
  get _numR(): string {
    return this.numR;
  }

  /** Where the hot update keeps its files. */
  get updateFolder(): string {
    return this.isNew ? "RGDir" : "hotUpdateDir";
  }

  init(): void {
    this.loadAgentSucc = false;
    if (!this.agent) {
      setLoginStage(LoginStageType.ServerAway);
      return this.log("没有外部agent");
    }
    this.readLaunchRecord();
    startPorts.setProject(this.agent.project ?? "");
    const { remoAgent } = host.now;
    // Whoever returns to the login screen, or to the network, doesn't wait for the end of a pause.
    for (const event of ["show", "online"] as const) App.Ins.on(event, () => this.retryTimer && this.loadgameConfigRemo());
    if (remoAgent) this.onLoadgameConfigRemoDone(null, remoAgent);
    else this.loadgameConfigRemo();
  }

  loadgameConfigRemo(): void {
    TimeMgr.Ins.remove(this.retryTimer);
    this.retryTimer = 0;
    this.requestConfig("0", (error, text) => this.onLoadgameConfigRemoDone(error, text));
  }

  onLoadgameConfigRemoDone(error: unknown, reply: string | ConfigReply | null | undefined): void {
    startPorts.onSwitchesRequested();
    const data = error ? undefined : readData(reply);
    if (!data) {
      this.failures++;
      if (this.failures === 1) {
        this.log("remote configuration failed", error);
        this.failedAt = TimeMgr.Ins.realTime;
      }
      if (TimeMgr.Ins.realTime - this.failedAt > SECONDS_TO_SHOW) {
        setLoginStage(LoginStageType.ServerAway);
        // The page may have begun with a wrong address.
        void reloadIfAgentChanged();
      }
      this.retryTimer = TimeMgr.Ins.callLater(retryPause(this.failures, RETRY_SECONDS), this.loadgameConfigRemo, this);
      return;
    }
    if (this.failures) setLoginStage(LoginStageType.InitGame);
    this.failures = 0;
    this.applySwitches(data.gameConfig);
    this.numR = pathVersion(data.numR) || this.numR;
    this.configNum = pathVersion(data.configNum) || this.configNum;
    this.initHost(data);
    this.loadAgentSucc = true;
    LogMgr.silent = this.gameConfig.LogOpen !== 1;
    this.continueStart(data);
  }

  /** Sets the addresses of the account server and of the resources. */
  initHost({ http_server = "", http_server_backup = "", res_host = "" }: RemoteConfig): void {
    const isInReview = !!this.gameConfig.isSh;
    const server = isInReview ? http_server_backup : http_server;
    const { GetServer, Login, Recharge, Register, ExchangeCode, GameCenter } = HostType;
    for (const type of [GetServer, Login, Recharge, Register, ExchangeCode, GameCenter]) this.allHost.set(type, server);
    this.allHost.set(HostType.Resource, res_host);
  }

  getHost(type: HostType): string | undefined {
    return this.allHost.get(type) || undefined;
  }

  /** Switches the agent at run time and logs the given account in. */
  updateAgent({ http_server, agentCode, project, channel, account }: AgentUpdate): void {
    if (http_server) {
      this.initHost({ http_server, http_server_backup: http_server, res_host: this.getHost(HostType.Resource) });
      this.allHost.set(HostType.Center, http_server);
    }
    this.AGENT_CODE = agentCode;
    if (project) startPorts.setProject(project);
    if (this.agent) this.agent.skipSdk = 1;
    this.chooseHttps();
    startPorts.login(account, channel);
  }

  /** Asks the server for a newer version of a native build, and calls `next` unless there is one. */
  checkJsVer(next: () => void): void {
    if (!this.isNative) return next();
    this.requestConfig("1", (error, text) => {
      const numR = error ? "" : readData(text)?.numR;
      if (!numR || !this.numR || numR === this.numR) return next();
      askRestart(i18n("检测到客户端版本更新，请重新启动游戏"));
    });
  }

  isInternalEnvironment(): boolean {
    return this.AGENT_CODE === "test" || /master|stable/.test(this.AGENT_CODE);
  }

  private readLaunchRecord(): void {
    const { agent } = this;
    if (!agent) return;
    this.gameConfig = { ...(agent.checkConfig ?? agent.gameConfig) };
    this.useThirdSystem = agent.useThirdSystem ?? false;
    this.clientType = agent.clientType ?? CLIENT_TYPE.H5;
    this.loginChannelType = agent.loginChannelType ?? 0;
    this.allHost.set(HostType.Center, agent.HttpSerever ?? "");
    this.AGENT_CODE = agent.AgentCode ?? "";
    this.baoNum = agent.baoNum ?? agent.version ?? "";
    this.isNew = !!agent.baoNum;
    this.numC = agent.JSVer || agent.numR || "";
    this.numR = this.numC;
    const resHost = agent.ResHost ? EncodeUtils.decodeBase64(agent.ResHost) : (agent.RemoteResHost ?? "");
    this.resHost = resHost.replace(/\/+$/, "");
    this.chooseHttps();
  }

  private chooseHttps(): void {
    HttpMgr.Ins.isHttps = !!this.getHost(HostType.Center)?.includes("https") || host.now.protocol === "https:";
  }

  /** `defaultCode` is sent by a client without a version. */
  private requestConfig(defaultCode: string, done: (error: unknown, text: string) => void): void {
    const url = (this.getHost(HostType.Center) ?? "").replace("game_api", "get_gameInfoApi");
    HttpMgr.Ins.get(url, done, httpParams({ platform: this.AGENT_CODE, code: this.numC || defaultCode }));
  }

  /** Reads the switches from encoded JSON, in which each is a text such as "LogOpen:1". */
  private applySwitches(text: string | undefined): void {
    if (!text) return;
    try {
      const switches = JSON.parse(EncodeUtils.decodeBase64(text)) as Record<string, string>;
      for (const entry of Object.values(switches)) {
        const colon = entry.indexOf(":");
        if (colon > 0) this.gameConfig[entry.slice(0, colon)] = readSwitch(entry.slice(colon + 1));
      }
    } catch (error) {
      this.logError("the switch table is broken", error);
    }
  }

  private continueStart(data: RemoteConfig): void {
    ResourceManager.sInstance.resHost = this.resHost;
    if (this.agent?.isSmallPkg) ResourceManager.sInstance.bundleOutside = excludedBundles(this.numR);
    if (this.isNative && this.numR && hotUpdate(this.numR)) return;
    startPorts.onConfigured(data);
  }
}

/** Returns a version that is valid in a file name, or "" for others, such as the -1 of the packaged files. */
export const pathVersion = (version: unknown): string => /^\w[\w.-]*$/.exec(String(version ?? ""))?.[0] ?? "";

function readData(reply: string | ConfigReply | null | undefined): RemoteConfig | undefined {
  try {
    const { data } = (typeof reply === "string" ? JSON.parse(reply) : reply) as ConfigReply;
    return data && !Array.isArray(data) ? data : undefined;
  } catch {
    return undefined;
  }
}

/** Reads lists and records as JSON, and texts that begin with an integer as that number. */
function readSwitch(text: string): unknown {
  if (text[0] === "[" || text[0] === "{") return JSON.parse(text);
  const number = Number.parseInt(text);
  return Number.isNaN(number) ? text : number;
}
