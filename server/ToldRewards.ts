import type { Player } from "./Player";
import type { Session } from "./Session";
import type { Settled } from "./settle";

type Reward = Settled["clientReward"];

/** A client that never says what has arrived fills no more than this. */
const MOST = 500;

/** What frames have told a player to have won, until it's known that they arrived: the login's data tell what never did. */
class ToldRewards {
  /** How many there have been. */
  last = 0;
  private unheard: { number: number; reward: Reward; session: Session | undefined; isAgain?: boolean }[] = [];

  /** Who is away hears of it at the next login. */
  add(reward: Reward, session?: Session, isAgain?: boolean): void {
    this.unheard = [...this.unheard, { number: ++this.last, reward, session, isAgain }].slice(-MOST);
  }

  /** A link has sent one up to this number of which nobody knows whether it arrived. */
  isAwaited(number: number, session: Session): boolean {
    return this.unheard.some((one) => one.session === session && one.number <= number);
  }

  /** All up to this one have arrived; a link speaks only of its own. */
  hear(number: number, session?: Session): void {
    this.unheard = this.unheard.filter((one) => one.number > number || (session && session !== one.session));
  }

  /** What earlier links have lost. The next frame tells it. */
  again(session: Session): Reward | undefined {
    const isLost = (one: (typeof this.unheard)[0]): boolean => one.session !== session || !!one.isAgain;
    const lost = this.unheard.filter(isLost);
    if (!lost.length) return undefined;
    const lists: Record<string, object[]> = {};
    for (const { reward } of lost) {
      for (const [name, records] of Object.entries(reward)) (lists[name] ??= []).push(...(records as Iterable<object>));
    }
    this.unheard = this.unheard.filter((one) => !isLost(one));
    this.add(lists, session, true);
    return lists;
  }
}

const told = new WeakMap<Player, ToldRewards>();

export function toldRewards(player: Player): ToldRewards {
  const known = told.get(player) ?? new ToldRewards();
  told.set(player, known);
  return known;
}
