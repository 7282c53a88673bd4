import { randomBytes } from "node:crypto";
import type { IServerData } from "@/core/agent/ServerData";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { DAY, startOfServerDay } from "@/rules/serverZone";
import { OnNewDayP_PlayerInfo_S2C } from "@/proxy/proto/PlayerInfoProto";
import type { Fill, MessageClass } from "@/extension/socket/fields";
import { endAbsence, markOffline } from "./absences";
import { Accounts, type SavedAccounts } from "./Accounts";
import { attempt, change, onSuccess } from "./attempt";
import { Clock, type IsSuitable, type SavedClock } from "./Clock";
import { countDay } from "./deeds";
import { markDemoClaimed } from "./demo";
import type { Faults } from "./faults";
import type { Player } from "./Player";
import { switchLanguage } from "./resident/language";
import { Schedule } from "./Schedule";
import type { Session } from "./Session";
import type { Settled } from "./settle";
import { beginShared } from "./shared";
import { Store } from "./store";
import { sentRewards } from "./SentRewards";

interface Saved extends SavedAccounts, SavedClock {
  settings: { signKey: string; clientPasswd: string };
  openDt: number;
  /** Saved data of each family for all players together; see `shared`. */
  shared: Record<string, object>;
}

const newGame = (): Saved => ({
  settings: { signKey: randomBytes(16).toString("hex"), clientPasswd: randomBytes(4).toString("hex").slice(0, 7) },
  nextPlayerId: 100001, openDt: Math.floor(Date.now() / 1000), ahead: 0, clock: { last: 0, late: 0 }, accounts: {}, shared: {},
});

/** The local servers' state. It knows who is online, and tells them what happens once that is saved. */
export class World extends Accounts<Saved> {
  readonly faults: Faults = {};
  /** The latest complaints about other players' words. */
  complaints: string[] = [];
  /** Logs errors of the servers, and those that clients report. */
  report = (from: "server" | "client", error: unknown): void => console.error(`${new Date().toISOString()} ${from}:`, error);
  servers: IServerData[] = [];
  /** The clients' region. Whatever players pay is counted in yuan, and activities tell it in the region's money. */
  zone = ZoneType.CN;
  /** Base URL of pictures that players upload. */
  photoHost = "";
  /** Base URL of pictures of a platform's users, with a slash at its end; empty if there are none. */
  platformHost = "";
  /** Base URL of the pages outside the game. */
  pageHost = "";
  /** Why servers are closed. */
  notice = "";
  /** Session keys handed out by the login server. */
  readonly sessionKeys = new Map<string, Player>();
  private readonly clock: Clock;
  private readonly schedule = new Schedule(this);
  private today: number;
  /** Players online, with their sessions. */
  private readonly online = new Map<Player, Session>();
  private readonly changedPlayers = new Set<Player>();
  /** Whether a save is scheduled or running. */
  private isSaving = false;
  /** Callbacks to run after saving. */
  private afterSaving: (() => void)[] = [];

  /** Saves the game in `folder`; without one it's lost when the server ends. A `weekday` puts the clock forward, as `secondsUntil` says. */
  constructor(folder?: string, { weekday, hours, isSuitable }: { weekday?: number; hours?: number; isSuitable?: IsSuitable } = {}) {
    super(new Store(newGame(), folder));
    this.store.savedWithOthers = "clock";
    this.clock = new Clock(this.store.value);
    if (weekday) this.clock.putForward(this.clock.secondsUntil(weekday, hours, isSuitable));
    this.today = startOfServerDay(this.now);
    this.store.watch(this.store.value, "shared");
    this.restore();
  }

  /** Opens the servers, with shared data and repeated tasks. */
  open(servers: IServerData[]): void {
    this.servers = servers;
    beginShared(this);
    markDemoClaimed(this);
    this.schedule.beginTasks();
    this.checkTime();
  }

  get settings(): Saved["settings"] {
    return this.store.value.settings;
  }

  get shared(): Saved["shared"] {
    return this.store.value.shared;
  }

  get openDt(): number {
    return this.store.value.openDt;
  }

  /** The servers' time in seconds. Each reading moves the clock on, so that it never runs backwards. */
  get now(): number {
    return this.clock.advance();
  }

  /** Days since the server opened. */
  get age(): number {
    return (startOfServerDay(this.now) - startOfServerDay(this.openDt)) / DAY;
  }

  // Who is online

  isOnline(player: Player): boolean {
    const session = this.online.get(player);
    return !!session && !session.isSilent;
  }

  onlinePlayerOn(serverId: number): Player | undefined {
    return [...this.online.keys()].find((player) => player.serverId === serverId && this.isOnline(player));
  }

  /** Notes that a player is online in a session. Returns the session that it replaces. */
  enter(player: Player, session: Session): Session | undefined {
    const lastSession = this.online.get(player);
    if (!this.isOnline(player)) endAbsence(player, this.now);
    this.online.set(player, session);
    this.noteActivity(player);
    return lastSession === session ? undefined : lastSession;
  }

  /** Notes the last activity, in case the player never logs out. */
  noteActivity(player: Player): void {
    change(player, { heardDt: this.now });
  }

  leave(player: Player, session: Session): void {
    if (this.online.get(player) !== session) return;
    this.online.delete(player);
    markOffline(player);
    this.save();
  }

  /** Sends a message to a player. If they are offline, the next login tells them its reward. */
  push<M extends object>(player: Player, cls: MessageClass<M>, fields: Fill<M>): void {
    const session = this.online.get(player);
    if (session) return session.push(cls, fields);
    const { clientReward } = fields as Partial<Settled>;
    if (clientReward) onSuccess(() => sentRewards(player).add(clientReward));
  }

  // What happens outside of requests

  /** Runs `act` outside of a request. If it fails, its changes are undone. */
  run(act: () => void): void {
    this.catchErrors(() => attempt(act));
  }

  catchErrors(act: () => void): void {
    try {
      act();
    } catch (error) {
      this.report("server", error);
    }
  }

  /** Calls `act` after some seconds by the servers' clock, unless they restart before. */
  later(seconds: number, act: () => void): void {
    this.schedule.later(seconds, act);
  }

  /** Does what is due by now. */
  checkTime(): void {
    const { now } = this;
    for (const [player, { isSilent }] of this.online) if (isSilent) markOffline(player);
    this.schedule.catchUp(now);
    const today = startOfServerDay(now);
    if (today !== this.today) this.beginDay(today);
  }

  private beginDay(today: number): void {
    this.today = today;
    this.updateResidents();
    for (const [player, session] of this.online) {
      if (!session.isSilent) this.run(() => countDay({ player, world: this }));
      session.push(OnNewDayP_PlayerInfo_S2C, {});
    }
  }

  /** Puts the clock forward, by default to the next midnight. Returns the seconds. */
  skipTime(seconds = startOfServerDay(this.now) + DAY - this.now): number {
    this.clock.putForward(seconds);
    this.checkTime();
    return seconds;
  }

  /** Puts the clock forward to the next such weekday; Monday is 1. */
  skipToWeekday(weekday: number): void {
    const seconds = this.clock.secondsUntil(weekday);
    if (seconds) this.skipTime(seconds);
  }

  // Saving

  /** Notes that something may have changed for a player. Their client is told once, with all changes of this moment. */
  markChanged(player: Player): void {
    this.changedPlayers.add(player);
    this.save();
  }

  /** Calls `act` once everything until now is saved, so that nobody is told of what could still be lost. */
  whenSaved(act: () => void): void {
    this.afterSaving.push(act);
    this.save();
  }

  /** Saves once for all changes of this tick. */
  save(): void {
    if (this.isSaving) return;
    this.isSaving = true;
    setImmediate(() => this.saveNow());
  }

  /** Sends and saves now whatever is pending. */
  saveNow(): void {
    this.isSaving = true;
    this.pushChanges();
    this.store.save();
    this.isSaving = false;
    const { afterSaving } = this;
    this.afterSaving = [];
    for (const act of afterSaving) this.catchErrors(act);
  }

  private pushChanges(): void {
    const changed = [...this.changedPlayers];
    this.changedPlayers.clear();
    for (const player of changed) {
      const session = this.online.get(player);
      if (!session) continue;
      this.markPlayed(player);
      switchLanguage(player, this);
      session.pushChanges();
    }
  }
}
