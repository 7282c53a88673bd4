import { Pose } from "./Pose";
import type { Animation, Rig, SkeletonEvent } from "./Rig";

/** A film's, a second. */
const FRAMES = 60;

/** What happens while an animation plays. */
export interface TrackEvents {
  start(entry: TrackEntry): void;
  /** Reached its end, with a looping one at every round. */
  complete(entry: TrackEntry): void;
  event(entry: TrackEntry, event: SkeletonEvent): void;
}

/** An animation on its track. */
export class TrackEntry {
  timeScale = 1;
  /** Where it stands, in seconds; loops go from `animationStart` to `animationEnd`. */
  trackTime = 0;
  animationStart = 0;
  animationEnd: number;
  /** Since it began. */
  played = 0;
  mixDuration = 0;
  /** What it takes over from while it mixes in. */
  from: TrackEntry | null = null;
  /** Stands at its end. */
  completed = false;
  /** Hears of that, or of every round, before the listeners do. */
  onComplete: (() => void) | undefined;
  private fresh = true;

  constructor(
    readonly trackIndex: number,
    readonly animation: Animation,
    public loop: boolean,
  ) {
    this.animationEnd = animation.duration;
  }

  /** Moves on, as long as it `plays` after what a listener did. */
  advance(dt: number, events: Partial<TrackEvents>, plays: () => boolean): void {
    this.played += dt;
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
      // One without length ends once a frame.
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

  /** Moves on without a word, while the next one takes over. */
  fade(dt: number): void {
    const time = this.trackTime + dt * this.timeScale;
    const length = this.animationEnd - this.animationStart;
    if (time <= this.animationEnd) this.trackTime = time;
    else this.trackTime = this.loop && length > 0 ? this.animationStart + ((time - this.animationEnd) % length) : this.animationEnd;
  }

  /** How a skeleton stands that plays nothing else. All that show a frame share its pose, which nobody changes. */
  film(rig: Rig): Pose {
    const { film } = this.animation;
    const frame = Math.round(this.trackTime * FRAMES);
    let pose = film[frame];
    if (!pose) {
      pose = film[frame] = new Pose(rig);
      this.apply(pose);
    }
    return pose;
  }

  apply(pose: Pose): void {
    for (const put of this.animation.tracks) put(pose, this.trackTime);
  }
}
