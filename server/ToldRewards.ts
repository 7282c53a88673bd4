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

/** A client that never says what has arrived fills no more than this. */
const MOST = 500;

/** What the next login tells. Only this is saved: what arrives, as nearly all does, costs the saved game nothing. */
const record = records("ToldRewards", () => ({ lost: [] as { number: number; reward: string }[] }));

/** What frames have told a player to have won, until it's known that they arrived: the login's data tell what never did. */
class ToldRewards {
  /** The number of the last one. A page may outlive the server, so that the next one's numbers have to be higher. */
  last = Date.now();
  private unheard: (Told & { session: Session; isAgain?: boolean })[] = [];

  constructor(private readonly player: Player) {}

  /** Who is away hears of it at the next login. */
  add(reward: Reward, session?: Session, isAgain?: boolean): void {
    const one = { number: ++this.last, reward };
    if (session) this.unheard = [...this.unheard, { ...one, session, isAgain }].slice(-MOST);
    else this.lose([one]);
  }

  /** A link has sent one up to this number of which nobody knows whether it arrived. */
  isAwaited(number: number, session: Session): boolean {
    return this.unheard.some((one) => one.session === session && one.number <= number);
  }

  /** All up to this one have arrived over a link. */
  hear(number: number, session: Session): void {
    this.unheard = this.unheard.filter((one) => one.number > number || one.session !== session);
  }

  /** A link is over. */
  end(session: Session): void {
    this.lose(this.unheard.filter((one) => one.session === session));
    this.unheard = this.unheard.filter((one) => one.session !== session);
  }

  private lose(lost: readonly Told[]): void {
    if (!lost.length) return;
    const own = record(this.player);
    const told = lost.map(({ number, reward }) => ({ number, reward: toText(SClientReward_GameDef_S2C, reward) }));
    own.lost = [...own.lost, ...told].slice(-MOST);
  }

  /** What earlier links have lost after the last one that the player has heard of. The next frame tells it. */
  again(session: Session, heard: number): Reward | undefined {
    this.lose(this.unheard.filter(({ isAgain }) => isAgain));
    this.unheard = this.unheard.filter(({ number, isAgain }) => number > heard && !isAgain);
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
