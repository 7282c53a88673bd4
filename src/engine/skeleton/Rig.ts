import type { SpriteFrame } from "../assets";
import type { Matrix } from "../geometry";
import type { Bones } from "./Bones";
import type { Pose } from "./Pose";

/** Position of a bone below its parent, with its angle and shear in degrees. */
export type Place = [x: number, y: number, angle: number, scaleX: number, scaleY: number, shearX: number, shearY: number];
export type Color = [red: number, green: number, blue: number, alpha: number];
export type Inherit = "normal" | "onlyTranslation" | "noRotationOrReflection" | "noScale" | "noScaleOrReflection";

export interface Bone {
  name: string;
  parent: number;
  rest: Place;
  inherit: Inherit;
  length: number;
}

export interface Slot {
  name: string;
  bone: number;
  attachment: string | null;
  color: Color;
  blend: "normal" | "add" | "multiply" | "screen";
  /** Where its dark colour stands in a pose's values. Missing without one. */
  darkAt?: number;
}

/** What a slot can show. Only pictures are seen. */
export interface Attachment {
  picture?: Picture;
  /** A line of curves for bones: handle, knot, handle and so on. */
  path?: { vertices: Vertices; isClosed: boolean };
  /** An area that cuts what is drawn from here on, up to a slot. */
  clip?: { vertices: Vertices; end: number };
}

export interface Picture {
  frame: SpriteFrame;
  /** From the middle of the picture to the bone. */
  place: Matrix;
  color: Color;
  /** What the picture is stretched over. */
  mesh?: Mesh;
  /** The last look, for reuse. */
  look?: Look;
}

export interface Mesh extends Omit<Shape, "positions"> {
  vertices: Vertices;
}

/** Points that move with one bone or with several. */
export interface Vertices {
  count: number;
  /** x and y below each bone of each point. */
  places: Float32Array;
  /** For each point its number of bones, then the index and the weight of each. Without them, all follow the slot's bone. */
  weights?: Float32Array;
}

/** Triangles of a picture; y points up. The picture's coordinates go from 0 to 1, from its upper left corner. */
export interface Shape {
  positions: Float32Array;
  uvs: Float32Array;
  indices: Uint32Array;
}

/** How a slot's picture is drawn, without its position. */
export interface Look extends Readonly<Pick<Slot, "blend">> {
  readonly slot: number;
  readonly frame: SpriteFrame;
  readonly red: number;
  readonly green: number;
  readonly blue: number;
  readonly alpha: number;
  /** What black turns into. Missing for black. */
  readonly dark?: readonly [red: number, green: number, blue: number];
}

export interface SkeletonEvent {
  time: number;
  data: { name: string };
  intValue: number;
  floatValue: number;
  stringValue: string;
}

/** Writes what an animation changes of a bone or slot, as it is at a time, into a pose. */
export type PoseWriter = (pose: Pose, time: number) => void;

export interface Animation {
  name: string;
  duration: number;
  tracks: PoseWriter[];
  /** Cached poses by frame, for skeletons that play only this animation. */
  cachedPoses: Pose[];
  events: SkeletonEvent[];
}

/** Moves bones after the animations have. */
export type Constraint = (bones: Bones) => void;

export interface Skin {
  /** By slot and name. */
  attachments: Map<string, Map<string, Attachment>>;
  /** Bones that aren't there while it's worn. */
  absentBones: ReadonlySet<number>;
  constraints: readonly Constraint[];
}

/** Skeleton data that all instances share. */
export interface Rig {
  bones: Bone[];
  slots: Slot[];
  /** The pose without animations. */
  rest: Readonly<Pick<Pose, "places" | "values" | "bends" | "order">>;
  /** "default" is always among them. */
  skins: Map<string, Skin>;
  /** What its meshes take in each cached pose, about. */
  meshBytes: number;
  /** The box around the model at rest. */
  box: { x: number; y: number; width: number; height: number };
  animations: Map<string, Animation>;
  /** A placeholder for a missing skeleton: it has every animation asked for. */
  isPlaceholder: boolean;
}

/** Seconds that a placeholder's animation lasts. */
const PLACEHOLDER_SECONDS = 1;

/** Returns an animation by name; a placeholder creates it. */
export function findAnimation(rig: Rig, name: string): Animation | undefined {
  const existing = rig.animations.get(name);
  if (existing || !rig.isPlaceholder) return existing;
  const placeholder: Animation = { name, duration: PLACEHOLDER_SECONDS, tracks: [], cachedPoses: [], events: [] };
  rig.animations.set(name, placeholder);
  return placeholder;
}

/** Returns what a name stands for in a skin, or else in the default one. */
export function findAttachment({ skins }: Pick<Rig, "skins">, skin: string, slot: string, name: string): Attachment | undefined {
  const findIn = (skinName: string): Attachment | undefined => skins.get(skinName)?.attachments.get(slot)?.get(name);
  return findIn(skin) ?? findIn("default");
}
