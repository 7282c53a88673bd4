import { readJson } from "@/extension/basecore/Json";
import { Listener } from "@/extension/eventListener/Listener";
import { httpParams } from "@/extension/http/HttpMgr";
import { i18n } from "@/extension/language/i18n";
import { playerLanguage } from "@/extension/language/playerLanguage";
import { GameHttp } from "../http/GameHttp";
import { PopMgr } from "../popMessage/PopMgr";
import { Language_2_PtId_Config_EN, ZoneType } from "../utils/ZoneConfig";
import { ZoneUtils } from "../utils/ZoneUtils";
import { AgentConfig } from "./AgentConfig";
import { AgentEventType, HostType } from "./AgentEventType";
import { lastPickedServer, markPickedServers, savePickedServer } from "./pickedServers";
import { groupServers, type IServerData, readServers, RECOMMENDED, type ServerGroup, serverNumber } from "./ServerData";

/** The servers that the account can play on, and the chosen one. */
export class ServerChoice extends Listener {
  account = "";
  allServerData: ServerGroup[] = [];
  recommendServer: IServerData[] = [];

  private recentServers: IServerData[] = [];
  private chosenServer: IServerData | undefined;
  private oldServerId: number | string = "";

  get selectServer(): IServerData | undefined {
    return this.chosenServer;
  }

  set selectServer(server: IServerData | undefined) {
    this.oldServerId = this.chosenServer?.area ?? "";
    this.chosenServer = server;
    this.dispatchEvent(AgentEventType.SelectServerChanged, server);
  }

  get serverName(): string {
    return this.chosenServer ? serverNumber(this.chosenServer) : "";
  }

  /** Whether the player is just moving to this server, so that the login goes on without a tap. */
  get isReturnServer(): boolean {
    return !!this.chosenServer?.isReturn;
  }

  getServerList(): void {
    if (!this.account) return PopMgr.Ins.show(i18n("无法获取服务器列表，需要先登录"));
    this.ask("get_AllServerList", {}, (reply) => {
      const servers = readServers(reply);
      if (!servers.length) return this.dispatchEvent(AgentEventType.GetServerListFaild);
      this.allServerData = groupServers(servers, fitsRegion);
      this.recommendServer = this.allServerData.find((group) => group.name === RECOMMENDED)!.list;
      markPickedServers(this.account, servers);
      this.dispatchEvent(AgentEventType.GetAllServerListSuccess);
    });
  }

  /** Asks for the account's last servers. Calls `failed` without an answer. */
  getPlayerServer(failed?: () => void): void {
    if (!this.account) return PopMgr.Ins.show(i18n("无法获取服务器列表，需要先登录"));
    this.recentServers = [];
    this.askPlayerServers((servers) => {
      if (!servers) return failed?.();
      const pickedServer = lastPickedServer(this.account);
      this.recentServers = pickedServer ? [pickedServer] : servers;
      if (this.recentServers.length) this.selectServer = this.recentServers[0];
      this.dispatchEvent(AgentEventType.GetLastLoginAccountInfoSuccess, this.recentServers);
    });
  }

  getRecentServerData(): IServerData[] {
    return this.recentServers;
  }

  cleanRecentServerData(): void {
    this.recentServers = [];
  }

  saveRecentServerDataTest(server: IServerData): void {
    savePickedServer(this.account, server);
  }

  /** Sets the account. Changing it to another one clears the chosen server. */
  protected setAccount(account: string): void {
    if (this.account && this.account !== account) this.selectServer = undefined;
    this.account = account;
  }

  /** Clears the chosen server without an event. The next account may have others. */
  protected forgetServer(): void {
    this.chosenServer = undefined;
    this.oldServerId = "";
  }

  /** Has the account server record the switch to the chosen server. */
  protected recordSwitch(done: () => void): void {
    const unitServer = String(this.chosenServer?.s_id ?? "");
    this.ask("set_switchServer", { unitServer, oldServer: String(this.oldServerId), platform: AgentConfig.Ins.AGENT_CODE }, done);
  }

  /** `done` gets the account's servers, the last one first, or undefined without an answer. */
  protected askPlayerServers(done: (servers?: IServerData[]) => void): void {
    this.ask("get_player_server", {}, (reply) => done(reply && readServers(reply.svrListT)));
  }

  /** Sends a request for the account. `done` gets undefined without a readable answer, and isn't called for another account. */
  private ask(action: string, more: Record<string, string>, done: (reply: ReturnType<typeof readJson>) => void): void {
    const { account } = this;
    GameHttp.get(HostType.GetServer, httpParams({ action, username: account, ...more }), (error, text) => {
      if (account !== this.account) return;
      if (error) this.logWarning(action, error);
      done(error ? undefined : readJson(text));
    });
  }
}

/** Whether a server can be recommended in the player's region and language. */
function fitsRegion(server: IServerData): boolean {
  const { area } = ZoneUtils.Ins;
  if (area === ZoneType.EN) return ZoneUtils.Ins.getPtIdBySid_EN(server.s_id) === Language_2_PtId_Config_EN[playerLanguage()];
  if (area !== ZoneType.SEA || !server.language) return true;
  return server.language.split("/").includes(ZoneUtils.Ins.languageForServers);
}

/** Players of different languages may have servers with equal numbers. */
export const isSameServer = (a: IServerData, b: IServerData): boolean =>
  String(a.area) === String(b.area) && ZoneUtils.Ins.getPtIdBySid_EN(a.s_id) === ZoneUtils.Ins.getPtIdBySid_EN(b.s_id);
