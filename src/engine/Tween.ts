import { ins } from "@/extension/basecore/state";
import { ease, type Ease } from "./ease";
import type { Point } from "./geometry";
import { Phase, Stage } from "./Stage";

/** A running part of a tween. `advance` takes the time left in the frame and returns what it didn't need, or -1 while it lasts. */
interface Run {
  advance(dt: number): number;
}
/** Whether a tween still runs. Once it is stopped or its target destroyed, it also ends in the middle of a frame. */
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
  /** Called with each value before it is set. Returns the value to set. */
  progress?: (from: number, to: number, value: number, ratio: number) => number;
  /** Called after each change with the eased ratio. */
  onUpdate?: (ratio: number) => void;
}

type Numbers<T> = { [K in keyof T as T[K] extends number ? K : never]?: number };

const instant = (run: () => void): Run => ({
  advance: (dt) => {
    // A step that fails counts as done, or it would fail again in every frame.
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

  /** Moves the numbers to the given values. */
  to(duration: number, values: Numbers<T>, options: TweenOptions = {}): this {
    return this.move(duration, values, options, (_, value) => value);
  }

  /** Changes the numbers by the given amounts. */
  by(duration: number, values: Numbers<T>, options: TweenOptions = {}): this {
    return this.move(duration, values, options, (from, value) => from + value);
  }

  /** Moves the target along a Bézier curve with one or two control points. */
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

  /** Runs the steps of other tweens, one after another. */
  sequence(...tweens: Tween<T>[]): this {
    return this.add((target, going) => inOrder(tweens.flatMap((t) => t.steps), target, going));
  }

  /** Runs the steps of other tweens in parallel. Lasts as long as the longest. */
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

  /** Repeats all steps added so far, by default for ever. */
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
            // A round that takes no time must not block the frame.
            if (times === Infinity && dt === before) return -1;
          }
          return dt;
        },
      };
    });
  }

  /** Starts the tween, from the beginning if it is already running. */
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

  /** Called once per frame. Returns true at the end. */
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
      // Copies, as steps may start and stop tweens.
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
