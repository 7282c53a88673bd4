import { RefClass } from "@/extension/basecore/ClassUtils";
import { ins } from "@/extension/basecore/state";
import { AttachUtil } from "../skeleton/AttachUtil";
import type { Bones } from "../skeleton/Bones";
import type { Pictures } from "../skeleton/pictures";
import { Pose } from "../skeleton/Pose";
import { findAnimation, type Picture, type Rig, type SkeletonEvent } from "../skeleton/Rig";
import type { SkeletonData } from "../skeleton/SkeletonData";
import { TrackEntry, type TrackEvents } from "../skeleton/Track";
import { Dirty } from "../Node";
import { Phase, Stage } from "../Stage";
import { Drawable } from "./Drawable";

/** Position of a bone, relative to its parent and to the skeleton's origin (`worldX`, `worldY`). */
export interface BonePlace {
  name: string;
  x: number;
  y: number;
  rotation: number;
  scaleX: number;
  scaleY: number;
  worldX: number;
  worldY: number;
}

/**
 * A model that moves by its skeleton. The data are shared; the skin, the tracks and hidden parts are the component's own. A missing model
 * has a stand-in with all animations, so that code that waits for one goes on.
 */
@RefClass
export class Skeleton extends Drawable {
  timeScale = 1;
  paused = false;
  /** Whether an animation set by `animation` or by default repeats. */
  loop = true;
  /** Skin and animation of a newly loaded model. */
  defaultSkin = "default";
  defaultAnimation = "";
  /** Attaches nodes to bones. */
  readonly attachUtil = new AttachUtil(this);
  /** The current pose, or null without data. */
  pose: Pose | null = null;

  protected skin = "default";
  private readonly tracks: (TrackEntry | null)[] = [];
  private readonly mixes = new Map<string, number>();
  private readonly slotOpacity = new Map<number, number>();
  private readonly hiddenBones = new Set<number>();
  private readonly listeners: Partial<TrackEvents> = {};
  private isPoseStale = true;
  /** Pose for mixed animations. A single one has cached poses. */
  private mixedPose: Pose | null = null;
  #data: SkeletonData | null = null;

  get skeletonData(): SkeletonData | null {
    return this.#data;
  }

  set skeletonData(data: SkeletonData | null) {
    if (this.#data === data) return;
    this.clearTracks();
    this.attachUtil.destroyAllAttachedNodes();
    this.slotOpacity.clear();
    this.hiddenBones.clear();
    this.#data = data;
    this.pose = this.mixedPose = data && new Pose(data.rig);
    this.skin = this.defaultSkin;
    if (this.defaultAnimation) this.setAnimation(0, this.defaultAnimation, this.loop);
    this.refresh();
    this.redraw();
  }

  // Animations

  /** The animation on the first track. */
  get animation(): string {
    return this.tracks[0]?.animation.name ?? "";
  }

  set animation(name: string) {
    if (name) this.setAnimation(0, name, this.loop);
    else this.clearTrack(0);
  }

  hasAnimation(name: string): boolean {
    return !!this.#data && !!findAnimation(this.#data.rig, name);
  }

  /** Plays an animation from its start. Returns null if the model doesn't have it. */
  setAnimation(track: number, name: string, loop = false): TrackEntry | null {
    const animation = this.#data && findAnimation(this.#data.rig, name);
    if (!animation) return null;
    const entry = new TrackEntry(track, animation, loop);
    this.begin(entry);
    return entry;
  }

  getCurrent(track: number): TrackEntry | null {
    return this.tracks[track] ?? null;
  }

  /** Stops a track. The model returns to its rest pose. */
  clearTrack(track: number): void {
    if (!this.tracks[track]) return;
    this.tracks[track] = null;
    this.isPoseStale = true;
  }

  clearTracks(): void {
    for (const track of this.tracks.keys()) this.clearTrack(track);
  }

  /** Sets the seconds of the transition from one animation to another. */
  setMix(from: string, to: string, seconds: number): void {
    this.mixes.set(`${from}>${to}`, seconds);
  }

  setStartListener(listener?: ((entry: TrackEntry) => void) | null): void {
    this.listeners.start = listener ?? undefined;
  }

  /** Sets the listener for the end of animations, and for each round of a looping one. */
  setCompleteListener(listener?: ((entry: TrackEntry) => void) | null): void {
    this.listeners.complete = listener ?? undefined;
  }

  setEventListener(listener?: ((entry: TrackEntry, event: SkeletonEvent) => void) | null): void {
    this.listeners.event = listener ?? undefined;
  }

  // Looks

  setSkin(name: string): void {
    this.skin = name;
    // It may have bones and constraints of its own.
    this.isPoseStale = true;
    this.redraw();
  }

  /** Sets a slot's opacity, from 0 to 255. Takes its name or index. */
  setSlotOpacity(slot: string | number, opacity: number): void {
    const index = typeof slot === "number" ? slot : (this.pose?.rig.slots.findIndex(({ name }) => name === slot) ?? -1);
    this.slotOpacity.set(index, opacity);
    this.redraw();
  }

  /** Hides a bone with everything attached to it, or shows it again. */
  hideBone(name: string, hidden = true): void {
    const index = this.boneIndex(name);
    if (hidden) this.hiddenBones.add(index);
    else this.hiddenBones.delete(index);
    this.redraw();
  }

  findBone(name: string): BonePlace | null {
    const index = this.boneIndex(name);
    if (!this.pose || index < 0) return null;
    const { bones } = this;
    const [x, y, rotation, scaleX, scaleY] = bones.placeOf(index);
    const [, , , , worldX, worldY] = bones.matrices[index]!;
    return { name, x, y, rotation, scaleX, scaleY, worldX, worldY };
  }

  /** Returns what a slot shows. */
  attachment(slot: number): Picture | undefined {
    return this.pose!.attachment(slot, this.skin)?.picture;
  }

  /** The bones where the animations and the constraints of the worn skin have moved them. */
  get bones(): Bones {
    return this.pose!.bones(this.skin);
  }

  get pictures(): Pictures | undefined {
    return this.pose?.pictures(this.skin);
  }

  /** Returns a slot's opacity from 0 to 1, with `visibleShare` included. */
  slotAlpha(slot: number): number {
    return this.pose!.values[slot * 4 + 3]! * this.visibleShare(slot);
  }

  /** Returns what `setSlotOpacity` and `hideBone` leave of a slot, from 0 to 1. */
  visibleShare(slot: number): number {
    const { hiddenBones, slotOpacity } = this;
    const { slots, bones } = this.pose!.rig;
    if (hiddenBones.size) {
      for (let bone = slots[slot]!.bone; bone >= 0; bone = bones[bone]!.parent) if (hiddenBones.has(bone)) return 0;
    }
    return slotOpacity.size ? (slotOpacity.get(slot) ?? 255) / 255 : 1;
  }

  // Frame

  override onEnable(): void {
    super.onEnable();
    Skeletons.Ins.add(this);
  }

  override onDisable(): void {
    super.onDisable();
    Skeletons.Ins.remove(this);
  }

  /** Called once per frame. */
  advance(dt: number): void {
    if (!this.pose) return;
    const data = this.#data;
    if (!this.paused) {
      for (const track of this.tracks.keys()) {
        this.advanceTrack(track, dt * this.timeScale);
        if (data !== this.#data) return;
      }
    }
    if (this.isPoseStale) this.refresh();
  }

  private advanceTrack(track: number, dt: number): void {
    const entry = this.tracks[track];
    if (!entry || !dt) return;
    if (!entry.completed || entry.from) this.isPoseStale = true;
    if (entry.from && entry.playedSeconds + dt >= entry.mixDuration) entry.from = null;
    entry.from?.advanceSilently(dt);

    entry.advance(dt, this.listeners, () => this.tracks[track] === entry);
  }

  private begin(entry: TrackEntry): void {
    const previous = this.tracks[entry.trackIndex];
    if (previous) {
      previous.from = null;
      entry.mixDuration = this.mixes.get(`${previous.animation.name}>${entry.animation.name}`) ?? 0;
      if (entry.mixDuration) entry.from = previous;
    }
    this.tracks[entry.trackIndex] = entry;
    this.isPoseStale = true;
    this.listeners.start?.(entry);
  }

  private refresh(): void {
    this.isPoseStale = false;
    this.node?.markDirty(Dirty.Pose);
    const { tracks } = this;
    const rig = this.#data?.rig;
    if (!rig) return;
    const onlyEntry = tracks.length === 1 ? tracks[0] : null;
    this.pose = onlyEntry && !onlyEntry.from ? onlyEntry.cachedPose(rig) : this.mixAnimations(rig);
    this.attachUtil.follow(this.pose);
  }

  private mixAnimations(rig: Rig): Pose {
    this.mixedPose ??= new Pose(rig);
    const pose = this.mixedPose;
    pose.reset();
    for (const entry of this.tracks) {
      if (!entry) continue;
      if (entry.from) {
        const previousPose = new Pose(rig);
        previousPose.copy(pose);
        entry.from.apply(previousPose);
        entry.apply(pose);
        pose.mix(previousPose, 1 - entry.playedSeconds / entry.mixDuration, entry.turns);
      } else entry.apply(pose);
    }
    return pose;
  }

  private boneIndex(name: string): number {
    return this.pose?.rig.bones.findIndex((bone) => bone.name === name) ?? -1;
  }
}

/** The skeletons in the scene, which move after everything else has and before late updates. */
class Skeletons {
  static get Ins(): Skeletons {
    return ins(Skeletons);
  }

  private readonly skeletons = new Set<Skeleton>();

  constructor() {
    Stage.Ins.on(Phase.Skeleton, (dt) => {
      for (const skeleton of this.skeletons) Stage.Ins.guard(() => skeleton.advance(dt));
    });
  }

  add(skeleton: Skeleton): void {
    this.skeletons.add(skeleton);
  }

  remove(skeleton: Skeleton): void {
    this.skeletons.delete(skeleton);
  }
}
