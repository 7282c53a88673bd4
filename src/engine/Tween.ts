import { ins } from "@/extension/basecore/state";
import { ease, type Ease } from "./ease";
import type { Point } from "./geometry";
import { Phase, Stage } from "./Stage";

/** A part of a tween under way: takes the time left of the frame, gives back what it did not need, or -1 while it lasts. */
interface Run {
  advance(dt: number): number;
}
/** Off once the tween is stopped or its target destroyed; whatever of it is still on its way in the frame then ends too. */
class Going {
  stopped = false;

  constructor(private readonly target: object) {}

  get on(): boolean {
    return !this.stopped && isAlive(this.target);
  }
}

const isAlive = (target: object): boolean => !("isValid" in target) || !!target.isValid;

type Step<T> = (target: T, going: Going) => Run;

export interface TweenOptions {
  ease?: Ease;
  /** Sees every value before it is set and may change it. */
  progress?: (from: number, to: number, value: number, ratio: number) => number;
  /** Called after each change with the eased ratio. */
  onUpdate?: (ratio: number) => void;
}

type Numbers<T> = { [K in keyof T as T[K] extends number ? K : never]?: number };

const instant = (run: () => void): Run => ({
  advance: (dt) => {
    // What fails is behind it too, or it would fail again every frame.
    Stage.Ins.guard(run);
    return dt;
  },
});

const mix = (from: number, to: number, t: number): number => from + (to - from) * t;

const mixColors = (from: number, to: number, t: number): number =>
  [16, 8, 0].reduce((color, at) => color | (Math.min(Math.max(mix((from >> at) & 255, (to >> at) & 255, t), 0), 255) << at), 0);

/** A run of fixed length that reports its ratio, from 0 to exactly 1. */
function timed(duration: number, at: (ratio: number) => void): Run {
  let time = 0;
  return {
    advance(dt) {
      time += dt;
      at(duration > 0 ? Math.min(time / duration, 1) : 1);
      return time >= duration ? time - duration : -1;
    },
  };
}

function inOrder<T>(steps: Step<T>[], target: T, going: Going): Run {
  let index = 0;
  let run: Run | undefined;
  return {
    advance(dt) {
      while (index < steps.length) {
        run ??= steps[index]!(target, going);
        dt = run.advance(dt);
        if (dt < 0 || !going.on) return -1;
        run = undefined;
        index++;
      }
      return dt;
    },
  };
}

/** Moves an object's numbers over time. Steps run in the order they are written; `start` sets it going. */
export class Tween<T extends object> {
  private readonly steps: Step<T>[] = [];
  private run: Run | undefined;
  private going: Going | undefined;

  constructor(readonly target: T) {}

  /** Towards the given values. */
  to(duration: number, values: Numbers<T>, options: TweenOptions = {}): this {
    return this.move(duration, values, options, (_, value) => value);
  }

  /** By the given amounts. */
  by(duration: number, values: Numbers<T>, options: TweenOptions = {}): this {
    return this.move(duration, values, options, (from, value) => from + value);
  }

  /** Along a Bézier curve with one or two control points, for targets with a place. */
  bezier(duration: number, points: readonly Point[], options: TweenOptions = {}): this {
    const curve = options.ease ?? ease.linear;
    return this.add((target) => {
      const place = target as unknown as Point;
      const all = [{ x: place.x, y: place.y }, ...points];
      return timed(duration, (ratio) => {
        const t = curve(ratio);
        let level = all;
        while (level.length > 1) {
          level = level.slice(1).map((p, i) => ({ x: level[i]!.x + (p.x - level[i]!.x) * t, y: level[i]!.y + (p.y - level[i]!.y) * t }));
        }
        Object.assign(place, level[0]);
        options.onUpdate?.(t);
      });
    });
  }

  delay(duration: number): this {
    return this.add(() => timed(duration, () => {}));
  }

  set(values: Partial<T>): this {
    return this.add((target) => instant(() => Object.assign(target, values)));
  }

  call(callback: () => void): this {
    return this.add(() => instant(callback));
  }

  /** Other tweens' steps, one after another. */
  sequence(...tweens: Tween<T>[]): this {
    return this.add((target, going) => inOrder(tweens.flatMap((t) => t.steps), target, going));
  }

  /** Other tweens' steps side by side; it lasts as long as the longest. */
  parallel(...tweens: Tween<T>[]): this {
    return this.add((target, going) => {
      let runs = tweens.map((t) => inOrder(t.steps, target, going));
      return {
        advance(dt) {
          let spare = Infinity;
          runs = runs.filter((run) => {
            const left = going.on ? run.advance(dt) : -1;
            if (left >= 0) spare = Math.min(spare, left);
            return left < 0;
          });
          return runs.length ? -1 : Math.min(spare, dt);
        },
      };
    });
  }

  /** Repeats everything written so far; without a count for ever. */
  repeat(times = Infinity): this {
    const body = this.steps.splice(0);
    return this.add((target, going) => {
      let done = 0;
      let run: Run | undefined;
      return {
        advance(dt) {
          while (done < times) {
            const before = dt;
            run ??= inOrder(body, target, going);
            dt = run.advance(dt);
            if (dt < 0) return -1;
            run = undefined;
            done++;
            // A round without length must not hold the frame for ever.
            if (times === Infinity && dt === before) return -1;
          }
          return dt;
        },
      };
    });
  }

  /** Sets it going, from the beginning if it is already. */
  start(): this {
    this.stop();
    this.going = new Going(this.target);
    this.run = inOrder(this.steps, this.target, this.going);
    Tweens.Ins.add(this);
    return this;
  }

  stop(): void {
    if (this.going) this.going.stopped = true;
    Tweens.Ins.remove(this);
  }

  /** For the frame alone: true once it has ended. */
  advance(dt: number): boolean {
    return this.run!.advance(dt) >= 0;
  }

  private add(step: Step<T>): this {
    this.steps.push(step);
    return this;
  }

  private move(duration: number, values: Numbers<T>, options: TweenOptions, end: (from: number, value: number) => number): this {
    const curve = options.ease ?? ease.linear;
    return this.add((target) => {
      const fields = target as Record<string, number>;
      const parts = Object.entries(values as Record<string, number>).map(([name, value]) => {
        const from = fields[name]!;
        return { name, from, to: end(from, value), mix: name.toLowerCase().endsWith("color") ? mixColors : mix };
      });
      return timed(duration, (ratio) => {
        const t = curve(ratio);
        for (const { name, from, to, mix } of parts) {
          const value = ratio === 1 ? to : mix(from, to, t);
          fields[name] = options.progress?.(from, to, value, t) ?? value;
        }
        options.onUpdate?.(t);
      });
    });
  }
}

interface Running {
  readonly target: object;
  advance(dt: number): boolean;
  stop(): void;
}

/** The running tweens by target; those of a destroyed node end with it. */
class Tweens {
  static get Ins(): Tweens {
    return ins(Tweens);
  }

  private readonly running = new Map<object, Set<Running>>();

  constructor() {
    Stage.Ins.on(Phase.Tween, (dt) => {
      // What starts on the way, or starts anew, has its first step in the next frame.
      for (const [target, tweens] of [...this.running]) {
        for (const tween of [...tweens]) {
          if (isAlive(target) && tweens.has(tween)) Stage.Ins.guard(() => tween.advance(dt) && this.remove(tween));
        }
        if (!isAlive(target)) this.running.delete(target);
      }
    });
  }

  add(tween: Running): void {
    let list = this.running.get(tween.target);
    if (!list) this.running.set(tween.target, (list = new Set()));
    list.add(tween);
  }

  remove(tween: Running): void {
    const list = this.running.get(tween.target);
    list?.delete(tween);
    if (!list?.size) this.running.delete(tween.target);
  }

  stop(target: object): void {
    for (const tween of this.running.get(target) ?? []) tween.stop();
  }
}

export const tween = <T extends object>(target: T): Tween<T> => new Tween(target);

/** Stops every tween of an object where it stands. */
export const stopTweens = (target: object): void => Tweens.Ins.stop(target);
