import type { Triple } from "@/config/table";
import { Act362RatType as Kind, COLUMNS, COVERED, isEmpty, type MolesConfig, type MolesData, specialOf } from "@/rules/activity/moles";

/** Phases of a strike's animation, in order. */
export enum AnimType {
  Attact,
  Special,
  Hit,
  Down,
  Reward,
  Up,
}

export enum Direction {
  Row,
  Col,
  RowAndCol,
}

/** Seconds of each phase, in a hole and for a queen or king. */
export const LENGTHS: Readonly<Record<AnimType, readonly [hole: number, special: number]>> = {
  [AnimType.Attact]: [0.5, 0.5],
  [AnimType.Special]: [0, 0],
  [AnimType.Hit]: [0.2, 0.2],
  [AnimType.Down]: [0.2, 0.2],
  [AnimType.Reward]: [0.5, 0.5],
  [AnimType.Up]: [0.3, 1.4],
};

/** Hole number that addresses the queen or king. */
export const SPECIAL = COVERED[0]!;

/** An animation in one hole, from phase `start` to phase `end`. */
export interface HoleAction {
  hole: number;
  start: AnimType;
  end: AnimType;
  isSpecial?: boolean;
  /** The mole falls instead of only being hurt. */
  dead?: boolean;
  rewards?: readonly Triple[];
  /** Other moles that fall with this one. */
  chain?: { direction: Direction; members: readonly HoleAction[] };
}

interface Running extends HoleAction {
  phase: AnimType;
  time: number;
  scale: number;
}

/** The view's methods that the queue calls. */
export interface Field {
  /** Shows the start of a phase. */
  show(phase: AnimType, act: HoleAction, scale: number): void;
  showChain(hole: number, direction: Direction, scale: number): void;
  /** Redraws a hole, or the queen or king with the holes below, from the current data. */
  refresh(hole: number, isSpecial: boolean): void;
  /** Updates the life of the queen or king after a strike whose animation was cut short. */
  showLife(): void;
}

/** Plays the animations of strikes, one per hole; a newer one in the same hole replaces the older. */
export class MoleQueue {
  private readonly running = new Map<number, Running>();

  constructor(private readonly field: Field, private readonly lengths = LENGTHS) {}

  get isEmpty(): boolean {
    return !this.running.size;
  }

  clear(): void {
    this.running.clear();
  }

  add(act: HoleAction, scale: number): void {
    const { hole, start, end, isSpecial = false } = act;
    if (end < start) return;
    const before = this.running.get(hole);
    if (before && start === AnimType.Up) {
      if (!before.isSpecial === !isSpecial) return void (before.end = AnimType.Up);
      if (isSpecial) this.clearMiddle();
      else this.drop(before);
    } else if (before) {
      this.flush(before);
      if (before.isSpecial && isSpecial && before.phase < AnimType.Hit) this.field.showLife();
      if (before.isSpecial && !isSpecial) this.field.refresh(hole, true);
    }
    this.running.set(hole, { ...act, phase: start, time: 0, scale });
  }

  /** Ends the animations in the holes that a queen or king covers. */
  private clearMiddle(): void {
    for (const hole of COVERED) {
      const one = this.running.get(hole);
      if (!one) continue;
      this.flush(one);
      if (one.phase !== AnimType.Down) this.field.show(AnimType.Down, one, one.scale);
      this.running.delete(hole);
    }
  }

  private drop({ hole }: Running): void {
    this.running.delete(hole);
    this.field.refresh(hole, true);
  }

  /** Shows the rewards and the chain that an interrupted animation hasn't shown. */
  private flush(act: Running): void {
    const { phase, time, rewards, chain, scale } = act;
    if ((phase < AnimType.Reward || (phase === AnimType.Reward && !time)) && rewards?.length) this.field.show(AnimType.Reward, act, scale);
    if ((phase < AnimType.Special || (phase === AnimType.Special && !time)) && chain) this.startChain(act);
  }

  private startChain({ hole, chain, scale }: Running): void {
    this.field.showChain(hole, chain!.direction, scale);
    for (const member of chain!.members) this.add(member, scale);
  }

  /** `dt`: seconds since the last frame. */
  onUpdate(dt: number): void {
    const struck: Running[] = [];
    const over: Running[] = [];
    for (const act of this.running.values()) {
      const length = this.lengths[act.phase][act.isSpecial ? 1 : 0] / act.scale;
      if (act.time <= 0 && !this.begin(act, struck)) act.time += length;
      act.time += dt;
      if (act.time < length) continue;
      act.time = 0;
      act.phase++;
      if (act.phase > act.end) over.push(act);
    }
    for (const act of over) {
      this.running.delete(act.hole);
      this.field.refresh(act.hole, !!act.isSpecial);
    }
    for (const act of struck) this.startChain(act);
  }

  /** Starts a phase. Returns whether it shows anything. */
  private begin(act: Running, struck: Running[]): boolean {
    const { phase, chain, dead, rewards } = act;
    if (phase === AnimType.Special) {
      if (chain) struck.push(act);
      return !!chain;
    }
    const isShown = phase === AnimType.Down ? !!dead : phase === AnimType.Reward ? !!rewards?.length : true;
    if (isShown) this.field.show(phase, act, act.scale);
    return isShown;
  }
}

/**
 * Returns the animations of a strike at hole `struck`, from the data before and after it. `found`: the rewards of a queen or king. `rest`:
 * extra seconds until the next strike.
 */
export function actionsOf(
  config: Pick<MolesConfig, "t_const">, before: MolesData, now: MolesData, struck: number, found: readonly Triple[],
): { acts: HoleAction[]; rest: number } {
  const { thisMap, addMap } = now;
  const blow = { start: AnimType.Attact, end: AnimType.Reward };
  const { hit_num_q: queen, hit_num_k: king } = config.t_const;
  const hasFallen = (limit: number, last = 0, next = 0): boolean => last >= limit && next < limit;
  const queenFell = hasFallen(queen, before.lastQueenNum, now.lastQueenNum);
  const ups = addMap.map((hole): HoleAction => ({ hole, start: AnimType.Up, end: AnimType.Up }));
  const acts: HoleAction[] = [];
  if (!thisMap.length) {
    const dead = queenFell || hasFallen(king, before.lastKingNum, now.lastKingNum);
    acts.push({ ...blow, hole: SPECIAL, isSpecial: true, dead, rewards: found }, ...ups);
  } else {
    const fallen = thisMap.map(([hole, ...rewards]): HoleAction => {
      const isBack = addMap.includes(hole);
      return { ...blow, hole, rewards, dead: isBack || isEmpty(now, hole), ...(isBack && { end: AnimType.Up }) };
    });
    const first = fallen.find(({ hole }) => hole === struck) ?? fallen[0]!;
    const members = fallen.filter((one) => one !== first).map((one) => ({ ...one, start: AnimType.Hit }));
    const lies = (...steps: number[]): boolean => members.some(({ hole }) => steps.includes(Math.abs(hole - first.hole)));
    const direction = !lies(1) ? Direction.Col : lies(COLUMNS) ? Direction.RowAndCol : Direction.Row;
    acts.push({ ...first, ...(members.length && { chain: { direction, members } }) });
    acts.push(...ups.filter(({ hole }) => !fallen.some((one) => one.hole === hole)));
  }
  const risen = specialOf(config, now);
  if (!risen || (risen === specialOf(config, before) && !queenFell)) return { acts, rest: 0 };
  acts.push({ hole: SPECIAL, start: AnimType.Up, end: AnimType.Up, isSpecial: true });
  return { acts, rest: risen === Kind.King && queenFell ? 2 : 1 };
}
