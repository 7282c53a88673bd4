import { SClientReward_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { fromText, toText } from "./messageText";
import type { Player } from "./Player";
import { records } from "./records";
import type { Session } from "./Session";
import type { Settled } from "./settle";

type Reward = Settled["clientReward"];

interface SentReward {
  number: number;
  reward: Reward;
}

/** Most unconfirmed rewards kept for a player, and most lost ones. */
const MAX_REWARDS = 500;

/** Lost rewards, for the next login. Only these are saved, as nearly all rewards arrive. */
const recordOf = records("ToldRewards", () => ({ lost: [] as { number: number; reward: string }[] }));

/** Rewards that were sent to a player but not confirmed yet. The next login repeats those that were lost. */
class SentRewards {
  /** Starts at the current time, so that numbers rise even if the server restarts. */
  lastNumber = Date.now();
  private unconfirmed: (SentReward & { session: Session; isRepeated?: boolean })[] = [];

  constructor(private readonly player: Player) {}

  /** Without a session the reward waits for the next login. */
  add(reward: Reward, session?: Session, { isRepeated = false } = {}): void {
    this.lastNumber++;
    const sent = { number: this.lastNumber, reward };
    if (session) this.unconfirmed = [...this.unconfirmed, { ...sent, session, isRepeated }].slice(-MAX_REWARDS);
    else this.saveLost([sent]);
  }

  /** Whether the session has sent an unconfirmed reward up to this number. */
  hasUnconfirmed(number: number, session: Session): boolean {
    return this.unconfirmed.some((reward) => reward.session === session && reward.number <= number);
  }

  /** Confirms the session's rewards up to this number. */
  confirm(number: number, session: Session): void {
    this.unconfirmed = this.unconfirmed.filter((reward) => reward.number > number || reward.session !== session);
  }

  /** Counts an ended session's unconfirmed rewards as lost. */
  end(session: Session): void {
    this.saveLost(this.unconfirmed.filter((reward) => reward.session === session));
    this.unconfirmed = this.unconfirmed.filter((reward) => reward.session !== session);
  }

  private saveLost(rewards: readonly SentReward[]): void {
    if (!rewards.length) return;
    const saved = recordOf(this.player);
    const lost = rewards.map(({ number, reward }) => ({ number, reward: toText(SClientReward_GameDef_S2C, reward) }));
    saved.lost = [...saved.lost, ...lost].slice(-MAX_REWARDS);
  }

  /** Returns all lost rewards above the last number that the client has received. The login's reply repeats them. */
  takeLost(session: Session, lastReceived: number): Reward | undefined {
    // The reply to an earlier login may be lost, too.
    this.saveLost(this.unconfirmed.filter(({ isRepeated }) => isRepeated));
    this.unconfirmed = this.unconfirmed.filter(({ number, isRepeated }) => number > lastReceived && !isRepeated);
    const saved = recordOf(this.player);
    const lost = saved.lost.filter(({ number }) => number > lastReceived);
    saved.lost = [];
    if (!lost.length) return undefined;
    const lists: Record<string, object[]> = {};
    for (const { reward } of lost) {
      for (const [name, entries] of Object.entries(fromText(SClientReward_GameDef_S2C, reward) ?? {})) {
        lists[name] ??= [];
        lists[name].push(...((entries ?? []) as Iterable<object>));
      }
    }
    this.add(lists, session, { isRepeated: true });
    return lists;
  }
}

const rewardsByPlayer = new WeakMap<Player, SentRewards>();

export function sentRewards(player: Player): SentRewards {
  const rewards = rewardsByPlayer.get(player) ?? new SentRewards(player);
  rewardsByPlayer.set(player, rewards);
  return rewards;
}
