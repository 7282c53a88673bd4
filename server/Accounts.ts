import type { IServerData } from "@/core/agent/ServerData";
import { change } from "./attempt";
import { addDemo } from "./demo";
import { ErrorCode, refuse } from "./errors";
import { inLanguage, type Language, languageOf } from "./languages";
import newcomer from "./newcomer.json";
import { addMissingFields, newPlayer, type Player } from "./Player";
import { residents, updateResident } from "./resident/residents";
import type { Store } from "./store";

export interface Account {
  /** Hashed. */
  password: string;
  token?: string;
  /** Language at the last login. */
  language?: string;
  /** May give developers' orders. */
  isDeveloper?: boolean;
  /** By server id. */
  players: Record<number, Player>;
  /** Servers entered, the last one first. */
  recent: number[];
  /** By server id: what they had paid elsewhere before they moved there. */
  moves?: Record<number, number>;
}

export interface SavedAccounts {
  nextPlayerId: number;
  accounts: Record<string, Account>;
}

interface Entry {
  player: Player;
  /** Residents have none. */
  account?: Account;
}

/** All accounts with their players, and the residents, who are simulated. */
export abstract class Accounts<Saved extends SavedAccounts = SavedAccounts> {
  /** The demo player, reset at each start of the server. */
  demo!: Player;
  /** Whether everybody may give developers' orders. Not saved. */
  isForDevelopers = false;
  private cachedResidents: Player[] | undefined;
  private entriesById = new Map<number | undefined, Entry>();

  abstract readonly servers: IServerData[];
  abstract readonly now: number;
  abstract readonly openDt: number;
  /** Days since the server opened. */
  abstract readonly age: number;
  abstract run(act: () => void): void;

  constructor(protected readonly store: Store<Saved>) {}

  get accounts(): Record<string, Account> {
    return this.store.value.accounts;
  }

  /** Players with accounts, and residents. */
  get players(): Player[] {
    return [...this.realPlayers, ...this.residents];
  }

  /** Players with accounts. */
  get realPlayers(): Player[] {
    return Object.values(this.accounts).flatMap(({ players }) => Object.values(players));
  }

  /** Simulated players. */
  get residents(): readonly Player[] {
    this.cachedResidents ??= this.servers.flatMap(({ s_id }) => residents(s_id, this.openDt, this.age));
    return this.cachedResidents;
  }

  /** The least advanced first. */
  residentsOf(serverId: number): Player[] {
    return this.residents.filter((player) => player.serverId === serverId);
  }

  playerOf(id: number | undefined): Player | undefined {
    return this.entryOf(id)?.player;
  }

  /** The player that a request names. */
  findPlayer(id: number | undefined): Player {
    return this.playerOf(id) ?? refuse(ErrorCode.Missing);
  }

  accountOf(player: Player): Account | undefined {
    const entry = this.entryOf(player.playerId);
    return entry?.player === player ? entry.account : undefined;
  }

  /** Language of texts for a player. */
  languageOf(player: Player): Language {
    return languageOf(this.accountOf(player)?.language);
  }

  /** May give developers' orders. */
  isDeveloper(player: Player): boolean {
    return this.isForDevelopers || !!this.accountOf(player)?.isDeveloper;
  }

  /** Whether the player is simulated. */
  isResident(player: Player): boolean {
    return !this.accountOf(player);
  }

  /** Adds an account and has it saved with its players. */
  addAccount(name: string, account: Account): Account {
    change(this.accounts, { [name]: account });
    this.watch(name);
    return account;
  }

  /** Adds the account's player on a server. */
  addPlayer(name: string, serverId: number): Player {
    const account = this.accounts[name]!;
    const player = this.createPlayer(serverId, account.language);
    change(account.players, { [serverId]: player });
    this.watchPlayer(account, player);
    return player;
  }

  createPlayer(serverId: number, language?: string): Player {
    const { nextPlayerId } = this.store.value;
    change<SavedAccounts>(this.store.value, { nextPlayerId: nextPlayerId + 1 });
    const player = newPlayer(nextPlayerId, serverId, this.now);
    player.name = inLanguage(newcomer, languageOf(language)) + player.playerId;
    return player;
  }

  /** Runs once the clock is set. */
  protected restore(): void {
    const { value } = this.store;
    // No prototype: names may equal inherited properties.
    value.accounts = Object.assign(Object.create(null) as object, value.accounts);
    this.store.watch(value, "accounts");
    this.demo = addDemo(this);
    for (const name of Object.keys(value.accounts)) this.watch(name);
  }

  /** The demo player doesn't count, as every start resets it. */
  protected markPlayed(player: Player): void {
    if (player !== this.demo) this.store.isPlayed = true;
  }

  /** Updates the residents for a new day. */
  protected updateResidents(): void {
    for (const resident of this.cachedResidents ?? []) this.run(() => updateResident(resident, this.age));
  }

  private entryOf(id: number | undefined): Entry | undefined {
    const known = this.entriesById.get(id);
    const isCurrent = known && (!known.account || known.account.players[known.player.serverId] === known.player);
    // Others may be new.
    if (!isCurrent) this.entriesById = this.indexPlayers();
    return this.entriesById.get(id);
  }

  private indexPlayers(): Map<number | undefined, Entry> {
    const accounts = Object.values(this.accounts);
    const real = accounts.flatMap((account) => Object.values(account.players).map((player): Entry => ({ player, account })));
    const simulated = this.residents.map((player): Entry => ({ player }));
    return new Map([...real, ...simulated].map((entry) => [entry.player.playerId, entry]));
  }

  private watch(name: string): void {
    this.store.watch(this.accounts, name);
    const account = this.accounts[name]!;
    this.store.watch(account, "players");
    for (const player of Object.values(account.players)) this.watchPlayer(account, player);
  }

  private watchPlayer({ players }: Account, player: Player): void {
    this.store.watch(players, player.serverId);
    addMissingFields(player);
    this.store.watch(player, "records");
  }
}
