import { SClientReward_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { fromText, toText } from "./messageText";
import { type Player, records } from "./Player";
import type { Session } from "./Session";
import type { Settled } from "./settle";

type Reward = Settled["clientReward"];

interface Told {
  number: number;
  reward: Reward;
}

/** Unconfirmed rewards kept for a player, and lost ones. */
const MOST = 500;

/** Lost rewards, for the next login. Only these are saved, as nearly all rewards arrive. */
const record = records("ToldRewards", () => ({ lost: [] as { number: number; reward: string }[] }));

/** Rewards that were sent to a player but not confirmed yet. The next login repeats those that were lost. */
class ToldRewards {
  /** Starts at the current time, so that numbers rise even if the server restarts. */
  lastNumber = Date.now();
  private unconfirmed: (Told & { session: Session; isAgain?: boolean })[] = [];

  constructor(private readonly player: Player) {}

  /** Without a session the reward waits for the next login. */
  add(reward: Reward, session?: Session, isAgain?: boolean): void {
    const one = { number: ++this.lastNumber, reward };
    if (session) this.unconfirmed = [...this.unconfirmed, { ...one, session, isAgain }].slice(-MOST);
    else this.keepLost([one]);
  }

  /** Whether the session has sent an unconfirmed reward up to this number. */
  hasUnconfirmed(number: number, session: Session): boolean {
    return this.unconfirmed.some((one) => one.session === session && one.number <= number);
  }

  /** Confirms the session's rewards up to this number. */
  confirm(number: number, session: Session): void {
    this.unconfirmed = this.unconfirmed.filter((one) => one.number > number || one.session !== session);
  }

  /** Counts an ended session's unconfirmed rewards as lost. */
  end(session: Session): void {
    this.keepLost(this.unconfirmed.filter((one) => one.session === session));
    this.unconfirmed = this.unconfirmed.filter((one) => one.session !== session);
  }

  private keepLost(lost: readonly Told[]): void {
    if (!lost.length) return;
    const own = record(this.player);
    const told = lost.map(({ number, reward }) => ({ number, reward: toText(SClientReward_GameDef_S2C, reward) }));
    own.lost = [...own.lost, ...told].slice(-MOST);
  }

  /** Returns all lost rewards above the number that the client last heard. The login's reply repeats them. */
  takeLost(session: Session, heard: number): Reward | undefined {
    this.keepLost(this.unconfirmed.filter(({ isAgain }) => isAgain));
    this.unconfirmed = this.unconfirmed.filter(({ number, isAgain }) => number > heard && !isAgain);
    const own = record(this.player);
    const lost = own.lost.filter(({ number }) => number > heard);
    own.lost = [];
    if (!lost.length) return undefined;
    const lists: Record<string, object[]> = {};
    for (const { reward } of lost) {
      const all = Object.entries(fromText(SClientReward_GameDef_S2C, reward) ?? {});
      for (const [name, entries] of all) (lists[name] ??= []).push(...((entries ?? []) as Iterable<object>));
    }
    this.add(lists, session, true);
    return lists;
  }
}

const told = new WeakMap<Player, ToldRewards>();

export function toldRewards(player: Player): ToldRewards {
  const known = told.get(player) ?? new ToldRewards(player);
  told.set(player, known);
  return known;
}
