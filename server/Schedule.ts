import { onFailure } from "./attempt";
import { endings, repeatedTasks } from "./calendar";
import { switchLanguage } from "./resident/language";
import { shared } from "./shared";
import type { World } from "./World";

/** When each period was last found to be over, by its name. */
const lastEndings = shared("Calendar", () => ({}) as Record<string, number>);

/** Does by the world's clock what `calendar.ts` declares, and what features have put off. */
export class Schedule {
  private callbacks: { at: number; act: () => void }[] = [];

  constructor(private readonly world: World) {}

  /** Begins the repeated tasks. Each runs for the servers on which somebody plays. */
  beginTasks(): void {
    const { world } = this;
    for (const { seconds, act } of repeatedTasks) {
      for (const { s_id } of world.servers) {
        this.repeat(seconds, () => {
          const player = world.onlinePlayerOn(s_id);
          if (!player) return;
          switchLanguage(player, world);
          act(world, s_id);
        });
      }
    }
  }

  private repeat(seconds: number, act: () => void): void {
    this.later(seconds, () => {
      this.repeat(seconds, act);
      this.world.run(act);
    });
  }

  later(seconds: number, act: () => void): void {
    const added = { at: this.world.now + seconds, act };
    this.callbacks.push(added);
    onFailure(() => {
      this.callbacks = this.callbacks.filter((callback) => callback !== added);
    });
  }

  /** Does what is due: ends the periods that are over, then runs callbacks in order of time. */
  catchUp(now: number): void {
    this.world.run(() => this.endPeriods(now));
    const due = this.callbacks.filter(({ at }) => at <= now).sort((a, b) => a.at - b.at);
    if (!due.length) return;
    this.callbacks = this.callbacks.filter((callback) => !due.includes(callback));
    for (const { act } of due) this.world.run(act);
    this.world.save();
  }

  private endPeriods(now: number): void {
    const lastTimes = lastEndings(this.world);
    for (const { name, startOf, act } of endings) {
      lastTimes[name] ??= now;
      const last = lastTimes[name];
      if (startOf(last) >= startOf(now)) continue;
      lastTimes[name] = now;
      this.world.run(() => act(this.world, last));
      this.world.save();
    }
  }
}
