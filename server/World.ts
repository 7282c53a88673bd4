import { randomBytes } from "node:crypto";
import type { IServerData } from "@/core/agent/ServerData";
import { DAY, HOUR, serverWeekday, startOfServerDay, WEEK } from "@/rules/serverZone";
import { OnNewDayP_PlayerInfo_S2C } from "@/proxy/proto/PlayerInfoProto";
import type { Fill, MessageClass } from "@/extension/socket/fields";
import { Accounts, type SavedAccounts } from "./Accounts";
import { attempt, change, onFailure, onSuccess } from "./attempt";
import { endings, repeatedTasks } from "./calendar";
import { countDay } from "./deeds";
import { markDemoClaimed } from "./demo";
import type { Faults } from "./faults";
import { markOffline, type Player } from "./Player";
import { switchLanguage } from "./resident/language";
import type { Session } from "./Session";
import type { Settled } from "./settle";
import { beginShared, shared } from "./shared";
import { Store } from "./store";
import { sentRewards } from "./SentRewards";

interface Saved extends SavedAccounts {
  settings: { signKey: string; clientPasswd: string };
  openDt: number;
  /** Seconds that developers have put the clock forward. */
  ahead: number;
  /** The last time without `ahead`, and by how many seconds the system's clock was behind it. */
  clock: { last: number; late: number };
  /** Saved data of each family for all players together; see `shared`. */
  shared: Record<string, object>;
}

/** When each period was last found to be over, by its name. */
const lastEndings = shared("Calendar", () => ({}) as Record<string, number>);

type IsSuitable = (time: number) => boolean;

/** The state of the local servers: the clock, who is online, and what is still to be sent and saved. */
export class World extends Accounts<Saved> {
  readonly faults: Faults = {};
  /** The latest complaints about other players' words. */
  complaints: string[] = [];
  /** Logs errors of the servers, and those that clients report. */
  report = (from: "server" | "client", error: unknown): void => console.error(`${from}:`, error);
  servers: IServerData[] = [];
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
  /** Players online, with their sessions. */
  private readonly online = new Map<Player, Session>();
  private readonly changedPlayers = new Set<Player>();
  /** Whether a save is scheduled or running. */
  private isSaving = false;
  /** Callbacks to run after saving. */
  private afterSaving: (() => void)[] = [];
  private scheduled: { at: number; act: () => void }[] = [];
  private today: number;

  /** Saves the game in `folder`; without one it's lost when the server ends. A `weekday` puts the clock forward, as `secondsUntil` says. */
  constructor(folder?: string, { weekday, hours, isSuitable }: { weekday?: number; hours?: number; isSuitable?: IsSuitable } = {}) {
    const settings = { signKey: randomBytes(16).toString("hex"), clientPasswd: randomBytes(4).toString("hex").slice(0, 7) };
    const openDt = Math.floor(Date.now() / 1000);
    const clock = { last: 0, late: 0 };
    super(new Store<Saved>({ settings, nextPlayerId: 100001, openDt, ahead: 0, clock, accounts: {}, shared: {} }, folder));
    this.store.savedWithOthers = "clock";
    const { value } = this.store;
    if (weekday) change(value, { ahead: value.ahead + this.secondsUntil(weekday, hours, isSuitable) });
    this.today = startOfServerDay(this.now);
    this.store.watch(value, "shared");
    this.restore();
  }

  get settings(): Saved["settings"] {
    return this.store.value.settings;
  }

  get openDt(): number {
    return this.store.value.openDt;
  }

  /** The server's time in seconds. It never runs backwards: if the system's clock was put back, it goes on from the last time. */
  get now(): number {
    const { ahead, clock } = this.store.value;
    const time = Math.floor(Date.now() / 1000);
    const secondsBehind = clock.last - time;
    const secondsPassed = clock.late - secondsBehind;
    // The system's clock was put back or corrected.
    if (secondsPassed < 0 || secondsPassed > secondsBehind) clock.late = Math.max(secondsBehind, 0);
    // After a pause as long as the part that isn't whole days, drop that part, so that midnight is right.
    else if (secondsPassed >= clock.late % DAY) clock.late -= clock.late % DAY;
    clock.last = time + clock.late;
    return clock.last + ahead;
  }

  get shared(): Saved["shared"] {
    return this.store.value.shared;
  }

  /** Opens the servers, with shared data and repeated tasks. */
  open(servers: IServerData[]): void {
    this.servers = servers;
    beginShared(this);
    markDemoClaimed(this);
    for (const { seconds, act } of repeatedTasks) {
      for (const { s_id } of servers) {
        this.repeat(seconds, () => {
          const onlinePlayer = [...this.online.keys()].find((player) => player.serverId === s_id && this.isOnline(player));
          if (!onlinePlayer) return;
          switchLanguage(onlinePlayer, this);
          act(this, s_id);
        });
      }
    }
    this.checkTime();
  }

  /** Days since the server opened. */
  get age(): number {
    return (startOfServerDay(this.now) - startOfServerDay(this.openDt)) / DAY;
  }

  /** Sends a message to a player. If they are offline, the next login tells them its reward. */
  push<M extends object>(player: Player, cls: MessageClass<M>, fields: Fill<M>): void {
    const session = this.online.get(player);
    if (session) return session.push(cls, fields);
    const { clientReward } = fields as Partial<Settled>;
    if (clientReward) onSuccess(() => sentRewards(player).add(clientReward));
  }

  /** Notes that something may have changed for a player. Their client is told once, with all changes of this moment. */
  markChanged(player: Player): void {
    this.changedPlayers.add(player);
    this.save();
  }

  isOnline(player: Player): boolean {
    const session = this.online.get(player);
    return !!session && !session.isSilent;
  }

  /** Seconds between two times during which a player was offline. */
  secondsAway(player: Player, from: number, to: number): number {
    const absences = this.isOnline(player) ? player.absences : [...player.absences, [player.offlineDt, to] as const];
    let seconds = 0;
    for (const [left, back] of absences) seconds += Math.max(Math.min(back, to) - Math.max(left, from), 0);
    return seconds;
  }

  /** Notes that a player is online in a session. Returns the session that it replaces. */
  enter(player: Player, session: Session): Session | undefined {
    const lastSession = this.online.get(player);
    if (!this.isOnline(player)) {
      const { now } = this;
      const recentAbsences = player.absences.filter(([_left, back]) => back > now - WEEK);
      change(player, { absences: [...recentAbsences, [player.offlineDt, now]] });
    }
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

  /** Calls `act` after some seconds by the server's clock, unless the server restarts before. */
  later(seconds: number, act: () => void): void {
    const added = { at: this.now + seconds, act };
    this.scheduled.push(added);
    onFailure(() => {
      this.scheduled = this.scheduled.filter((callback) => callback !== added);
    });
  }

  private repeat(seconds: number, act: () => void): void {
    this.later(seconds, () => {
      this.repeat(seconds, act);
      this.run(act);
    });
  }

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

  /** Ends the periods that are over, runs scheduled callbacks and announces a new day. */
  checkTime(): void {
    const { now } = this;
    for (const [player, { isSilent }] of this.online) if (isSilent) markOffline(player);
    this.run(() => {
      const lastTimes = lastEndings(this);
      for (const { name, startOf, act } of endings) {
        lastTimes[name] ??= now;
        const last = lastTimes[name];
        if (startOf(last) >= startOf(now)) continue;
        lastTimes[name] = now;
        this.run(() => act(this, last));
        this.save();
      }
    });
    const due = this.scheduled.filter(({ at }) => at <= now).sort((a, b) => a.at - b.at);
    this.scheduled = this.scheduled.filter((callback) => !due.includes(callback));
    for (const { act } of due) this.run(act);
    if (due.length) this.save();
    const today = startOfServerDay(now);
    if (today === this.today) return;
    this.today = today;
    this.updateResidents();
    for (const [player, session] of this.online) {
      if (!session.isSilent) this.run(() => countDay({ player, world: this }));
      session.push(OnNewDayP_PlayerInfo_S2C, {});
    }
  }

  /** Puts the clock forward, by default to the next midnight. Returns the seconds. */
  skipTime(seconds = startOfServerDay(this.now) + DAY - this.now): number {
    change(this.store.value, { ahead: this.store.value.ahead + seconds });
    this.checkTime();
    return seconds;
  }

  /** Puts the clock forward to the next such weekday; Monday is 1. */
  skipToWeekday(weekday: number): void {
    const seconds = this.secondsUntil(weekday);
    if (seconds) this.skipTime(seconds);
  }

  /**
   * Seconds until this weekday (Monday is 1), so many hours after midnight; 0 for today without `hours`. Of the next 52 weeks, the first
   * one counts in which that time is suitable.
   */
  private secondsUntil(weekday: number, hours?: number, isSuitable: IsSuitable = () => true): number {
    const { now } = this;
    const days = (weekday - serverWeekday(now) + 7) % 7;
    let seconds = startOfServerDay(now) + days * DAY + (hours ?? 0) * HOUR - now;
    if (!days && hours === undefined) seconds = 0;
    if (seconds < 0) seconds += WEEK;
    for (let weeks = 0; weeks < 52; weeks++) {
      const later = seconds + weeks * WEEK;
      if (isSuitable(now + later)) return later;
    }
    return seconds;
  }

  /** Saves once for all changes of this tick. */
  save(): void {
    if (this.isSaving) return;
    this.isSaving = true;
    setImmediate(() => this.saveNow());
  }

  /** Calls `act` once everything until now is saved, so that nobody is told of what could still be lost. */
  whenSaved(act: () => void): void {
    this.afterSaving.push(act);
    this.save();
  }

  /** Sends and saves now whatever is pending. */
  saveNow(): void {
    this.isSaving = true;
    const changed = [...this.changedPlayers];
    this.changedPlayers.clear();
    for (const player of changed) {
      const session = this.online.get(player);
      if (!session) continue;
      this.markPlayed(player);
      switchLanguage(player, this);
      session.pushChanges();
    }
    this.store.save();
    this.isSaving = false;
    const { afterSaving } = this;
    this.afterSaving = [];
    for (const act of afterSaving) this.catchErrors(act);
  }
}
