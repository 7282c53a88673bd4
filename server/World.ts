import { randomBytes } from "node:crypto";
import type { IServerData } from "@/core/agent/ServerData";
import type { PlayerState } from "./PlayerState";
import { Store } from "./store";

export interface Account {
  token?: string;
  /** By unit server id. */
  players: Record<number, PlayerState>;
  /** The servers entered, the last one first. */
  recent: number[];
}

interface Saved {
  settings: { signKey: string; clientPasswd: string };
  nextPlayerId: number;
  openDt: number;
  accounts: Record<string, Account>;
}

/** What a test can ask the servers to do wrong. */
export interface Faults {
  /** Milliseconds before each answer of the game server. */
  delay?: number;
  /** The links are cut after so many frames. */
  cutAfter?: number;
  compress?: boolean;
  /** The next frame is damaged. */
  broken?: boolean;
  full?: boolean;
  /** The notice of a server closed for maintenance. */
  maintenance?: string;
}

/** Everything that the local servers know. */
export class World {
  readonly faults: Faults = {};
  servers: IServerData[] = [];
  private readonly store: Store<Saved>;
  /** Session keys handed out by the login server. */
  readonly sessions = new Map<string, PlayerState>();

  constructor(file?: string) {
    const settings = { signKey: randomBytes(16).toString("hex"), clientPasswd: randomBytes(4).toString("hex").slice(0, 7) };
    this.store = new Store<Saved>({ settings, nextPlayerId: 100001, openDt: Math.floor(Date.now() / 1000), accounts: {} }, file);
  }

  get settings(): Saved["settings"] {
    return this.store.value.settings;
  }

  get accounts(): Record<string, Account> {
    return this.store.value.accounts;
  }

  get openDt(): number {
    return this.store.value.openDt;
  }

  get now(): number {
    return Math.floor(Date.now() / 1000);
  }

  nextPlayerId(): number {
    return this.store.value.nextPlayerId++;
  }

  save(): void {
    this.store.save();
  }
}
