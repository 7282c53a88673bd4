import type { Triple } from "@/config/table";
import { Act362RatType as Kind, COLUMNS, COVERED, isEmpty, type MolesConfig, type MolesData, specialOf } from "@/rules/activity/moles";

/** Phases of a strike's animation, in order. */
export enum AnimType {
  Attact,
  /** Other moles begin to fall, too. */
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

interface RunningAction extends HoleAction {
  phase: AnimType;
  /** Seconds since the phase began. */
  time: number;
  /** Speed factor. */
  scale: number;
}

/** The view's methods that the queue calls. */
export interface Field {
  /** Shows the start of a phase. */
  show(phase: AnimType, action: HoleAction, scale: number): void;
  showChain(hole: number, direction: Direction, scale: number): void;
  /** Redraws a hole, or the queen or king with the holes below, from the current data. */
  refresh(action: Pick<HoleAction, "hole" | "isSpecial">): void;
  /** Updates the life of the queen or king after a strike whose animation was cut short. */
  showLife(): void;
}

/** Plays the animations of strikes, one per hole; a newer one in the same hole replaces the older. */
export class MoleQueue {
  private readonly running = new Map<number, RunningAction>();

  constructor(private readonly field: Field, private readonly lengths = LENGTHS) {}

  get isEmpty(): boolean {
    return !this.running.size;
  }

  clear(): void {
    this.running.clear();
  }

  add(action: HoleAction, scale: number): void {
    const { hole, start, end, isSpecial = false } = action;
    if (end < start) return;
    const previous = this.running.get(hole);
    if (previous && start === AnimType.Up) {
      const isSameKind = !!previous.isSpecial === isSpecial;
      // It comes up again at the end of the animation that is playing.
      if (isSameKind) {
        previous.end = AnimType.Up;
        return;
      }
      if (isSpecial) this.clearMiddle();
      else this.drop(previous);
    } else if (previous) {
      this.flush(previous);
      if (previous.isSpecial && isSpecial && previous.phase < AnimType.Hit) this.field.showLife();
      if (previous.isSpecial && !isSpecial) this.field.refresh(previous);
    }
    this.running.set(hole, { ...action, phase: start, time: 0, scale });
  }

  /** Ends the animations in the holes that a queen or king covers. */
  private clearMiddle(): void {
    for (const hole of COVERED) {
      const action = this.running.get(hole);
      if (!action) continue;
      this.flush(action);
      if (action.phase !== AnimType.Down) this.field.show(AnimType.Down, action, action.scale);
      this.running.delete(hole);
    }
  }

  private drop(action: RunningAction): void {
    this.running.delete(action.hole);
    this.field.refresh(action);
  }

  /** Shows the rewards and the chain that an interrupted animation hasn't shown. */
  private flush(action: RunningAction): void {
    const { phase, time, rewards, chain, scale } = action;
    const hasShown = (earlierPhase: AnimType): boolean => phase > earlierPhase || (phase === earlierPhase && time > 0);
    if (rewards?.length && !hasShown(AnimType.Reward)) this.field.show(AnimType.Reward, action, scale);
    if (chain && !hasShown(AnimType.Special)) this.startChain(action);
  }

  private startChain({ hole, chain, scale }: RunningAction): void {
    this.field.showChain(hole, chain!.direction, scale);
    for (const member of chain!.members) this.add(member, scale);
  }

  /** `dt`: seconds since the last frame. */
  onUpdate(dt: number): void {
    const chainStarts: RunningAction[] = [];
    const finished: RunningAction[] = [];
    for (const action of this.running.values()) {
      const length = this.lengths[action.phase][action.isSpecial ? 1 : 0] / action.scale;
      if (action.time <= 0) {
        if (action.phase === AnimType.Special && action.chain) chainStarts.push(action);
        // A phase without anything to show takes no time.
        if (!this.startPhase(action)) action.time += length;
      }
      action.time += dt;
      if (action.time < length) continue;
      action.time = 0;
      action.phase++;
      if (action.phase > action.end) finished.push(action);
    }
    for (const action of finished) this.drop(action);
    for (const action of chainStarts) this.startChain(action);
  }

  /** Returns whether the phase shows anything. */
  private startPhase(action: RunningAction): boolean {
    const { phase, chain, dead, rewards, scale } = action;
    if (phase === AnimType.Special) return !!chain;
    if (phase === AnimType.Down && !dead) return false;
    if (phase === AnimType.Reward && !rewards?.length) return false;
    this.field.show(phase, action, scale);
    return true;
  }
}

/** Returns the animations of the moles that the last strike has hit. */
function moleActions(now: MolesData, struckHole: number): HoleAction[] {
  const { thisMap, addMap } = now;
  const hits = thisMap.map(([hole, ...rewards]): HoleAction => {
    const comesBack = addMap.includes(hole);
    return {
      hole, start: AnimType.Attact, end: comesBack ? AnimType.Up : AnimType.Reward, rewards, dead: comesBack || isEmpty(now, hole),
    };
  });
  const firstHit = hits.find(({ hole }) => hole === struckHole) ?? hits[0]!;
  const members = hits.filter((hit) => hit !== firstHit).map((hit) => ({ ...hit, start: AnimType.Hit }));
  if (!members.length) return [firstHit];
  const hasMemberAt = (distance: number): boolean => members.some(({ hole }) => Math.abs(hole - firstHit.hole) === distance);
  let direction = Direction.Col;
  if (hasMemberAt(1)) direction = hasMemberAt(COLUMNS) ? Direction.RowAndCol : Direction.Row;
  return [{ ...firstHit, chain: { direction, members } }];
}

/**
 * Returns the animations of a strike, from the data before and after it, and the extra seconds until the next strike. `prizes` are the
 * rewards of a queen or king.
 */
export function actionsOf(
  config: Pick<MolesConfig, "t_const">, before: MolesData, now: MolesData, struckHole: number, prizes: readonly Triple[],
): { actions: HoleAction[]; extraSeconds: number } {
  const { hit_num_q, hit_num_k } = config.t_const;
  // The count of strikes begins anew once a queen or king is beaten.
  const isBeaten = (limit: number, previousCount = 0, count = 0): boolean => previousCount >= limit && count < limit;
  const isQueenBeaten = isBeaten(hit_num_q, before.lastQueenNum, now.lastQueenNum);
  const isKingBeaten = isBeaten(hit_num_k, before.lastKingNum, now.lastKingNum);
  const actions: HoleAction[] = now.thisMap.length ? moleActions(now, struckHole) : [{
    hole: SPECIAL, start: AnimType.Attact, end: AnimType.Reward, isSpecial: true, dead: isQueenBeaten || isKingBeaten, rewards: prizes,
  }];
  const hitHoles = now.thisMap.map(([hole]) => hole);
  for (const hole of now.addMap) if (!hitHoles.includes(hole)) actions.push({ hole, start: AnimType.Up, end: AnimType.Up });
  const special = specialOf(config, now);
  const hasRisen = !!special && (isQueenBeaten || special !== specialOf(config, before));
  if (!hasRisen) return { actions, extraSeconds: 0 };
  actions.push({ hole: SPECIAL, start: AnimType.Up, end: AnimType.Up, isSpecial: true });
  return { actions, extraSeconds: special === Kind.King && isQueenBeaten ? 2 : 1 };
}
