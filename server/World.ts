import { randomBytes } from "node:crypto";
import type { IServerData } from "@/core/agent/ServerData";
import { DAY, HOUR, serverWeekday, startOfServerDay, WEEK } from "@/rules/serverZone";
import { OnNewDayP_PlayerInfo_S2C } from "@/proxy/proto/PlayerInfoProto";
import type { Fill, MessageClass } from "@/extension/socket/fields";
import { attempt, change, onFailure } from "./attempt";
import { endings, rounds } from "./calendar";
import { countDay } from "./deeds";
import { addDemo, spendDay } from "./demo";
import { ErrorCode, refuse } from "./errors";
import { complete, newPlayer, type Player } from "./Player";
import { growUp, isChinese, residents } from "./resident/residents";
import { speakTo } from "./resident/tongue";
import type { Session } from "./Session";
import { beginShared, shared } from "./shared";
import { Store } from "./store";

export interface Account {
  /** Hashed. */
  password: string;
  token?: string;
  /** The player's at their last login. */
  language?: string;
  /** May give developers' orders. */
  isDeveloper?: boolean;
  /** By server id. */
  players: Record<number, Player>;
  /** The servers entered, the last one first. */
  recent: number[];
  /** By server what they had paid elsewhere when they were invited there. */
  moves?: Record<number, number>;
}

interface Place {
  player: Player;
  /** None of residents. */
  account?: Account;
}

interface Saved {
  settings: { signKey: string; clientPasswd: string };
  nextPlayerId: number;
  openDt: number;
  /** Seconds that developers have put the clock forward. */
  ahead: number;
  /** What time it last was without these, and by how much the system's clock was behind that. */
  clock: { last: number; late: number };
  accounts: Record<string, Account>;
  /** What each family keeps for all players together; see `shared`. */
  shared: Record<string, object>;
}

/** When each period was last found to be over, by its name. */
const over = shared("Calendar", () => ({}) as Record<string, number>);

/** What a test can do to the network. Full, closed and unopened servers say so in their records, `servers`. */
export interface Faults {
  /** Milliseconds before each answer of the game server. */
  delay?: number;
  compress?: boolean;
  /** So many more frames go out before one that is damaged. */
  broken?: number;
  /** So many more answers arrive, over HTTP and links, of all or of one kind; the next ones are lost, and with them their links. */
  cut?: { after: number; times: number; of?: MessageClass };
}

/** Everything that the local servers know. */
export class World {
  readonly faults: Faults = {};
  /** What players have last said of each other's words. */
  complaints: string[] = [];
  /** Hears of errors, the servers' own and those that clients report. */
  report = (from: "server" | "client", error: unknown): void => console.error(`${from}:`, error);
  servers: IServerData[] = [];
  /** Where the pictures stand that players upload. */
  photoHost = "";
  /** Where those of a platform's users stand, with a slash at its end; nowhere unless it has any. */
  platformHost = "";
  /** Where the pages outside the game stand. */
  pageHost = "";
  /** Everybody may give developers' orders, as long as the server runs. */
  isForDevelopers = false;
  /** Why servers are closed. */
  notice = "";
  /** Session keys handed out by the login server. */
  readonly keys = new Map<string, Player>();
  readonly accounts: Record<string, Account>;
  private readonly store: Store<Saved>;
  /** Who plays, and over which link. */
  private readonly online = new Map<Player, Session>();
  private readonly changed = new Set<Player>();
  private isSaving = false;
  /** What waits until all is saved. */
  private outgoing: (() => void)[] = [];
  private neighbours: Player[] | undefined;
  private places = new Map<number | undefined, Place>();
  /** What is to happen, and when. */
  private due: { at: number; act: () => void }[] = [];
  private today: number;

  /** Everything is kept in a folder, or else as long as the server lives. */
  constructor(folder?: string, weekday?: number, hours?: number) {
    const settings = { signKey: randomBytes(16).toString("hex"), clientPasswd: randomBytes(4).toString("hex").slice(0, 7) };
    const openDt = Math.floor(Date.now() / 1000);
    const clock = { last: 0, late: 0 };
    this.store = new Store<Saved>({ settings, nextPlayerId: 100001, openDt, ahead: 0, clock, accounts: {}, shared: {} }, folder);
    this.store.along = "clock";
    const { value } = this.store;
    if (weekday) change(value, { ahead: value.ahead + this.secondsUntil(weekday, hours) });
    this.today = startOfServerDay(this.now);
    // Any name may be an account's, also those that objects inherit.
    this.accounts = value.accounts = Object.assign(Object.create(null) as object, value.accounts);
    delete this.accounts.demo;
    this.store.watch(value, "accounts");
    this.store.watch(value, "shared");
    for (const name of Object.keys(this.accounts)) this.watch(name);
    addDemo(this);
  }

  get settings(): Saved["settings"] {
    return this.store.value.settings;
  }

  get openDt(): number {
    return this.store.value.openDt;
  }

  /** Never runs backwards: where the system's clock has been put back, also before this start, it goes on from where it was. */
  get now(): number {
    const { ahead, clock } = this.store.value;
    const time = Math.floor(Date.now() / 1000);
    clock.late = time < clock.last ? Math.max(clock.late, clock.last - time) : 0;
    clock.last = time + clock.late;
    return clock.last + ahead;
  }

  get shared(): Saved["shared"] {
    return this.store.value.shared;
  }

  /** The developers' account, which begins anew with the server. */
  get demo(): Player {
    return Object.values(this.accounts.demo!.players)[0]!;
  }

  /** Opens the servers, and with them whatever players share. */
  open(servers: IServerData[]): void {
    this.servers = servers;
    beginShared(this);
    spendDay(this);
    for (const { seconds, act } of rounds) {
      for (const { s_id } of servers) {
        this.repeat(seconds, () => {
          const player = [...this.online.keys()].find(({ serverId }) => serverId === s_id);
          if (!player) return;
          speakTo(player, this);
          act(this, s_id);
        });
      }
    }
    this.checkTime();
  }

  /** All of them, those without accounts too. */
  get players(): Player[] {
    return [...this.played, ...this.residents];
  }

  /** Those with accounts. */
  get played(): Player[] {
    return Object.values(this.accounts).flatMap(({ players }) => Object.values(players));
  }

  /** Those whom nobody plays. */
  get residents(): readonly Player[] {
    return (this.neighbours ??= this.servers.flatMap(({ s_id }) => residents(s_id, this.openDt, this.age)));
  }

  /** In days. */
  get age(): number {
    return (startOfServerDay(this.now) - startOfServerDay(this.openDt)) / DAY;
  }

  /** In the order in which they have come along. */
  residentsOf(serverId: number): Player[] {
    return this.residents.filter((player) => player.serverId === serverId);
  }

  accountOf(player: Player): Account | undefined {
    const place = this.placeOf(player.playerId);
    return place?.player === player ? place.account : undefined;
  }

  /** May give developers' orders. */
  isDeveloper(player: Player): boolean {
    return this.isForDevelopers || !!this.accountOf(player)?.isDeveloper;
  }

  /** Whether nobody plays them. */
  isResident(player: Player): boolean {
    return !this.accountOf(player);
  }

  playerOf(id: number | undefined): Player | undefined {
    return this.placeOf(id)?.player;
  }

  /** Whoever isn't found may have come since the last look around. */
  private placeOf(id: number | undefined): Place | undefined {
    const isThere = ({ player, account }: Place): boolean => !account || account.players[player.serverId] === player;
    const known = this.places.get(id);
    if (known && isThere(known)) return known;
    const played = Object.values(this.accounts).flatMap((account) => Object.values(account.players).map((player) => ({ player, account })));
    const all: Place[] = [...played, ...this.residents.map((player) => ({ player }))];
    this.places = new Map(all.map((place) => [place.player.playerId, place]));
    return this.places.get(id);
  }

  /** The player that a request names. */
  findPlayer(id: number | undefined): Player {
    return this.playerOf(id) ?? refuse(ErrorCode.Missing);
  }

  /** From now on the account is saved with its players. */
  addAccount(name: string, account: Account): Account {
    change(this.accounts, { [name]: account });
    this.watch(name);
    return account;
  }

  private watch(name: string): void {
    this.store.watch(this.accounts, name);
    const account = this.accounts[name]!;
    this.store.watch(account, "players");
    for (const player of Object.values(account.players)) this.watchPlayer(account, player);
  }

  private watchPlayer({ players }: Account, player: Player): void {
    this.store.watch(players, player.serverId);
    complete(player);
    this.store.watch(player, "records");
  }

  /** An account's player on another server. */
  addPlayer(name: string, serverId: number): Player {
    const account = this.accounts[name]!;
    const player = this.createPlayer(serverId, account.language);
    change(account.players, { [serverId]: player });
    this.watchPlayer(account, player);
    return player;
  }

  createPlayer(serverId: number, language = ""): Player {
    const { nextPlayerId } = this.store.value;
    change(this.store.value, { nextPlayerId: nextPlayerId + 1 });
    const player = newPlayer(nextPlayerId, serverId, this.now);
    player.name = (isChinese(language) ? "狗将" : "Hero") + player.playerId;
    return player;
  }

  /** Sends a message to a player who may be playing. */
  tell<M extends object>(player: Player, cls: MessageClass<M>, fields: Fill<M>): void {
    this.online.get(player)?.push(cls, fields);
  }

  /** Something may have become different for a player: those who play are told, once for all that comes together. */
  tellChanges(player: Player): void {
    this.changed.add(player);
    this.save();
  }

  isOnline(player: Player): boolean {
    return this.online.has(player);
  }

  /** A player begins to play over a link; answers with the one that they played over until now. */
  enter(player: Player, session: Session): Session | undefined {
    const before = this.online.get(player);
    this.online.set(player, session);
    return before === session ? undefined : before;
  }

  leave(player: Player, session: Session): void {
    if (this.online.get(player) !== session) return;
    this.online.delete(player);
    change(player, { offlineDt: this.now });
    this.save();
  }

  /** Has something happen some seconds from now by the server's clock; a restart of the server forgets it. */
  later(seconds: number, act: () => void): void {
    const one = { at: this.now + seconds, act };
    this.due.push(one);
    onFailure(() => (this.due = this.due.filter((other) => other !== one)));
  }

  private repeat(seconds: number, act: () => void): void {
    this.later(seconds, () => {
      this.repeat(seconds, act);
      this.run(act);
    });
  }

  /** Has something happen that nobody asked for. If it fails, it's as if it never had. */
  run(act: () => void): void {
    this.guard(() => attempt(act));
  }

  guard(act: () => void): void {
    try {
      act();
    } catch (error) {
      this.report("server", error);
    }
  }

  /** Ends the periods that are over, lets happen what is due, and announces a new day when one has begun. */
  checkTime(): void {
    const { now } = this;
    const last = over(this);
    for (const { name, startOf, act } of endings) {
      const then = (last[name] ??= now);
      if (startOf(then) >= startOf(now)) continue;
      last[name] = now;
      this.run(() => act(this, then));
      this.save();
    }
    const due = this.due.filter(({ at }) => at <= now).sort((a, b) => a.at - b.at);
    this.due = this.due.filter((one) => !due.includes(one));
    for (const { act } of due) this.run(act);
    if (due.length) this.save();
    const today = startOfServerDay(now);
    if (today === this.today) return;
    this.today = today;
    for (const one of this.neighbours ?? []) growUp(one, this.age);
    for (const [player, session] of this.online) {
      countDay({ player, world: this });
      session.push(OnNewDayP_PlayerInfo_S2C, {});
    }
  }

  /** Puts the clock forward, to the next midnight unless told how far; answers by how many seconds. */
  skip(seconds = startOfServerDay(this.now) + DAY - this.now): number {
    change(this.store.value, { ahead: this.store.value.ahead + seconds });
    this.checkTime();
    return seconds;
  }

  /** Puts the clock forward to the next such weekday, Monday 1. */
  skipTo(weekday: number): void {
    const seconds = this.secondsUntil(weekday);
    if (seconds) this.skip(seconds);
  }

  /** Without hours today is soon enough. */
  private secondsUntil(weekday: number, hours?: number): number {
    const days = (weekday - serverWeekday(this.now) + 7) % 7;
    if (!days && hours === undefined) return 0;
    const left = startOfServerDay(this.now) + days * DAY + (hours ?? 0) * HOUR - this.now;
    return left < 0 ? left + WEEK : left;
  }

  /** Whether the network carries the next answer. */
  reaches(answer?: MessageClass): boolean {
    const { cut } = this.faults;
    if (!cut?.times || (cut.of && cut.of !== answer)) return true;
    if (cut.after) return !!cut.after--;
    cut.times--;
    return false;
  }

  /** Once for all that comes together. */
  save(): void {
    if (this.isSaving) return;
    this.isSaving = true;
    setImmediate(() => this.finish());
  }

  /** Does something once all that has happened until now is saved: nobody is told of what could still be lost. */
  whenSaved(act: () => void): void {
    this.outgoing.push(act);
    this.save();
  }

  /** Nothing waits any more to be told or saved. */
  finish(): void {
    this.isSaving = true;
    const changed = [...this.changed];
    this.changed.clear();
    for (const player of changed) {
      const session = this.online.get(player);
      if (!session) continue;
      this.guard(() => this.store.markPlayed(player));
      speakTo(player, this);
      session.tellChanges();
    }
    this.store.save();
    this.isSaving = false;
    const { outgoing } = this;
    this.outgoing = [];
    for (const act of outgoing) this.guard(act);
  }
}
