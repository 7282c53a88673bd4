import { ins } from "@/extension/basecore/state";
import { ease, type Ease } from "./ease";
import type { Point } from "./geometry";
import { Phase, Stage } from "./Stage";

/** A running part of a tween. `advance` takes the frame's remaining time and returns what it didn't need, or -1 while it lasts. */
interface Run {
  advance(dt: number): number;
}
/** Whether a tween still runs. Once it is stopped or its target destroyed, it also ends in the middle of a frame. */
class TweenState {
  isStopped = false;

  constructor(private readonly target: object) {}

  get isRunning(): boolean {
    return !this.isStopped && isAlive(this.target);
  }
}

const isAlive = (target: object): boolean => !("isValid" in target) || !!target.isValid;

type Step<T> = (target: T, state: TweenState) => Run;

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

function mixColors(from: number, to: number, t: number): number {
  let color = 0;
  for (const shift of [16, 8, 0]) {
    const part = mix((from >> shift) & 255, (to >> shift) & 255, t);
    color |= Math.min(Math.max(part, 0), 255) << shift;
  }
  return color;
}

/** A run of fixed length that reports its ratio, from 0 to exactly 1. */
function timed(duration: number, onProgress: (ratio: number) => void): Run {
  let time = 0;
  return {
    advance(dt) {
      time += dt;
      onProgress(duration > 0 ? Math.min(time / duration, 1) : 1);
      return time >= duration ? time - duration : -1;
    },
  };
}

function inOrder<T>(steps: Step<T>[], target: T, state: TweenState): Run {
  let index = 0;
  let run: Run | undefined;
  return {
    advance(dt) {
      while (index < steps.length) {
        run ??= steps[index]!(target, state);
        dt = run.advance(dt);
        if (dt < 0 || !state.isRunning) return -1;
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
  private state: TweenState | undefined;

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
      const position = target as unknown as Point;
      const controlPoints = [{ x: position.x, y: position.y }, ...points];
      return timed(duration, (ratio) => {
        const t = curve(ratio);
        // Mixes neighbours until one point is left.
        let mixed = controlPoints;
        while (mixed.length > 1) {
          const previous = mixed;
          mixed = previous.slice(1).map((point, i) => ({ x: mix(previous[i]!.x, point.x, t), y: mix(previous[i]!.y, point.y, t) }));
        }
        Object.assign(position, mixed[0]);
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
    return this.add((target, state) => inOrder(tweens.flatMap(({ steps }) => steps), target, state));
  }

  /** Runs the steps of other tweens in parallel. Lasts as long as the longest. */
  parallel(...tweens: Tween<T>[]): this {
    return this.add((target, state) => {
      let runs = tweens.map(({ steps }) => inOrder(steps, target, state));
      return {
        advance(dt) {
          let leastUnused = Infinity;
          runs = runs.filter((run) => {
            const unused = state.isRunning ? run.advance(dt) : -1;
            if (unused >= 0) leastUnused = Math.min(leastUnused, unused);
            return unused < 0;
          });
          return runs.length ? -1 : Math.min(leastUnused, dt);
        },
      };
    });
  }

  /** Repeats all steps added so far, by default for ever. */
  repeat(times = Infinity): this {
    const body = this.steps.splice(0);
    return this.add((target, state) => {
      let finishedRounds = 0;
      let run: Run | undefined;
      return {
        advance(dt) {
          while (finishedRounds < times) {
            const dtBefore = dt;
            run ??= inOrder(body, target, state);
            dt = run.advance(dt);
            if (dt < 0) return -1;
            run = undefined;
            finishedRounds++;
            // A round that takes no time must not block the frame.
            if (times === Infinity && dt === dtBefore) return -1;
          }
          return dt;
        },
      };
    });
  }

  /** Starts the tween, from the beginning if it is already running. */
  start(): this {
    this.stop();
    this.state = new TweenState(this.target);
    this.run = inOrder(this.steps, this.target, this.state);
    Tweens.Ins.add(this);
    return this;
  }

  stop(): void {
    if (this.state) this.state.isStopped = true;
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

  private move(duration: number, values: Numbers<T>, options: TweenOptions, endOf: (from: number, value: number) => number): this {
    const curve = options.ease ?? ease.linear;
    return this.add((target) => {
      const fields = target as Record<string, number>;
      const parts = Object.entries(values as Record<string, number>).map(([name, value]) => {
        const from = fields[name]!;
        return { name, from, to: endOf(from, value), blend: name.toLowerCase().endsWith("color") ? mixColors : mix };
      });
      return timed(duration, (ratio) => {
        const t = curve(ratio);
        for (const { name, from, to, blend } of parts) {
          const value = ratio === 1 ? to : blend(from, to, t);
          fields[name] = options.progress?.(from, to, value, t) ?? value;
        }
        options.onUpdate?.(t);
      });
    });
  }
}

interface RunningTween {
  readonly target: object;
  advance(dt: number): boolean;
  stop(): void;
}

/** The running tweens by target; those of a destroyed node end with it. */
class Tweens {
  static get Ins(): Tweens {
    return ins(Tweens);
  }

  private readonly running = new Map<object, Set<RunningTween>>();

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

  add(tween: RunningTween): void {
    const tweens = this.running.get(tween.target);
    if (tweens) tweens.add(tween);
    else this.running.set(tween.target, new Set([tween]));
  }

  remove(tween: RunningTween): void {
    const tweens = this.running.get(tween.target);
    tweens?.delete(tween);
    if (!tweens?.size) this.running.delete(tween.target);
  }

  stop(target: object): void {
    for (const tween of this.running.get(target) ?? []) tween.stop();
  }
}

export const tween = <T extends object>(target: T): Tween<T> => new Tween(target);

/** Stops every tween of an object where it stands. */
export const stopTweens = (target: object): void => Tweens.Ins.stop(target);
