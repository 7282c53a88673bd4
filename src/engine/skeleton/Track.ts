import { Pose } from "./Pose";
import type { Animation, Rig, SkeletonEvent } from "./Rig";

/** Cached poses per second of an animation. */
const FRAMES = 60;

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
  /** Has reached its end; never set for loops. */
  completed = false;
  /** Called at the end, and with loops after every round, before the listeners. */
  onComplete: (() => void) | undefined;
  private fresh = true;

  constructor(
    readonly trackIndex: number,
    readonly animation: Animation,
    public loop: boolean,
  ) {
    this.animationEnd = animation.duration;
  }

  /** Advances the animation by `dt` seconds. Stops early if a listener has made `plays` return false. */
  advance(dt: number, events: Partial<TrackEvents>, plays: () => boolean): void {
    this.playedSeconds += dt;
    let left = dt * this.timeScale;
    while (!this.completed) {
      const before = this.trackTime;
      const now = Math.min(before + left, this.animationEnd);
      left -= Math.max(now - before, 0);
      this.trackTime = now;
      const { fresh } = this;
      this.fresh = false;
      for (const event of this.animation.events) {
        if (event.time > now || event.time < before || (event.time === before && !fresh)) continue;
        events.event?.(this, event);
        if (!plays()) return;
      }
      if (now < this.animationEnd) return;
      this.completed = !this.loop;
      // An animation without length completes once per frame.
      const endless = this.animationEnd <= this.animationStart;
      if (this.loop && !endless) {
        this.trackTime = this.animationStart;
        this.fresh = true;
      }
      this.onComplete?.();
      events.complete?.(this);
      if (endless || !left || !plays()) return;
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
    const { cachedPoses } = this.animation;
    const frame = Math.round(this.trackTime * FRAMES);
    let pose = cachedPoses[frame];
    if (!pose) {
      pose = cachedPoses[frame] = new Pose(rig);
      this.apply(pose);
    }
    return pose;
  }

  apply(pose: Pose): void {
    for (const put of this.animation.tracks) put(pose, this.trackTime);
  }
}
