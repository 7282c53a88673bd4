import { Pose } from "./Pose";
import type { Animation, Rig, SkeletonEvent } from "./Rig";

/** Cached poses per second of an animation. */
const POSES_PER_SECOND = 60;
/** What is shorter has no length. Otherwise a broken model with a tiny one would go round forever. */
const LEAST_SECONDS = 0.001;
/** Most bytes of meshes in a model's cached poses. */
const MAX_MESH_BYTES = 2 ** 22;

/** Callbacks of a playing animation. */
export interface TrackEvents {
  start(entry: TrackEntry): void;
  /** Called at the end, and with loops after every round. */
  complete(entry: TrackEntry): void;
  event(entry: TrackEntry, event: SkeletonEvent): void;
}

/** An animation that plays on a track. */
export class TrackEntry {
  timeScale = 1;
  /** Playback position in seconds; loops run from `animationStart` to `animationEnd`. */
  trackTime = 0;
  animationStart = 0;
  animationEnd: number;
  /** Seconds since the start, whatever the speed. */
  playedSeconds = 0;
  mixDuration = 0;
  /** The previous entry, while this one blends in. */
  from: TrackEntry | null = null;
  /** Angles between the bones of both, while this one blends in. */
  readonly turns: Record<number, number> = {};
  /** Has reached its end; never set for loops. */
  completed = false;
  /** Called at the end, and with loops after every round, before the listeners. */
  onComplete: (() => void) | undefined;
  /** Whether events at the very position of the animation are still to come. */
  private isAtStart = true;

  constructor(
    readonly trackIndex: number,
    readonly animation: Animation,
    public loop: boolean,
  ) {
    this.animationEnd = animation.duration;
  }

  /** Advances the animation by `dt` seconds. Stops early if a listener has made `plays` return false. */
  advance(dt: number, listeners: Partial<TrackEvents>, plays: () => boolean): void {
    this.playedSeconds += dt;
    let remaining = dt * this.timeScale;
    while (!this.completed) {
      const from = this.trackTime;
      const to = Math.min(from + remaining, this.animationEnd);
      remaining -= Math.max(to - from, 0);
      this.trackTime = to;
      const { isAtStart } = this;
      this.isAtStart = false;
      for (const event of this.animation.events) {
        if (event.time > to || event.time < from || (event.time === from && !isAtStart)) continue;
        listeners.event?.(this, event);
        if (!plays()) return;
      }
      if (to < this.animationEnd) return;
      this.completed = !this.loop;
      // An animation without length completes once per frame.
      const hasNoLength = this.animationEnd - this.animationStart < LEAST_SECONDS;
      if (this.loop && !hasNoLength) {
        this.trackTime = this.animationStart;
        this.isAtStart = true;
      }
      this.onComplete?.();
      listeners.complete?.(this);
      if (hasNoLength || !remaining || !plays()) return;
    }
  }

  /** Advances without calling listeners, while the next entry blends in. */
  advanceSilently(dt: number): void {
    const time = this.trackTime + dt * this.timeScale;
    const length = this.animationEnd - this.animationStart;
    if (time <= this.animationEnd) this.trackTime = time;
    else this.trackTime = this.loop && length > 0 ? this.animationStart + ((time - this.animationEnd) % length) : this.animationEnd;
  }

  /** Returns the cached pose of the current frame. Skeletons share it, so it must not be changed. */
  cachedPose(rig: Rig): Pose {
    const { cachedPoses, duration } = this.animation;
    // The last pose stands by itself: the frame before may round to the same number, and lacks what changes at the very end.
    const isOver = this.trackTime >= duration;
    const frame = Math.round(isOver ? duration * POSES_PER_SECOND + 1 : this.trackTime * POSES_PER_SECOND);
    let pose = cachedPoses[frame];
    if (!pose) {
      forgetOthers(rig, this.animation);
      pose = new Pose(rig);
      cachedPoses[frame] = pose;
      this.apply(pose);
    }
    return pose;
  }

  apply(pose: Pose): void {
    for (const applyTrack of this.animation.tracks) applyTrack(pose, this.trackTime);
  }
}

/** Makes room for an animation's poses, if there are too many. Those without meshes are so small that all are kept. */
function forgetOthers({ animations, meshBytes }: Rig, animation: Animation): void {
  if (!meshBytes) return;
  const all = [...animations.values()];
  if (all.reduce((sum, { cachedPoses }) => sum + cachedPoses.length, 0) * meshBytes < MAX_MESH_BYTES) return;
  for (const other of all) if (other !== animation) other.cachedPoses = [];
}
