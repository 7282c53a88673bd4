import type { SpriteFrame } from "../assets";
import type { Matrix } from "../geometry";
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
}

export interface Slot {
  name: string;
  bone: number;
  attachment: string | null;
  color: Color;
  blend: "normal" | "add" | "multiply" | "screen";
}

export interface Attachment {
  frame: SpriteFrame;
  /** From the middle of the picture to the bone. */
  place: Matrix;
  color: Color;
  /** The last look, for reuse. */
  look?: Look;
}

/** How a slot's picture is drawn, without its position. */
export interface Look extends Readonly<Pick<Slot, "blend">> {
  readonly slot: number;
  readonly frame: SpriteFrame;
  readonly red: number;
  readonly green: number;
  readonly blue: number;
  readonly alpha: number;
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

export type Skin = Map<string, Map<string, Attachment>>;

/** Skeleton data that all instances share. */
export interface Rig {
  bones: Bone[];
  slots: Slot[];
  /** The pose without animations. */
  rest: Readonly<Pick<Pose, "places" | "colors" | "order">>;
  skins: Map<string, Skin>;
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

/** Returns the matrix of the `Place` at index `at` of a row of numbers. */
export function matrixOf(row: ArrayLike<number>, at = 0): Matrix {
  const angle = row[at + 2]!;
  const scaleX = row[at + 3]!;
  const scaleY = row[at + 4]!;
  const shearX = row[at + 5]!;
  const shearY = row[at + 6]!;
  const xAngle = ((angle + shearX) * Math.PI) / 180;
  const cos = Math.cos(xAngle);
  const sin = Math.sin(xAngle);
  // Without shear, as in most bones, both axes need the same sine and cosine.
  const isSheared = shearX !== shearY;
  const yAngle = xAngle + ((shearY - shearX) * Math.PI) / 180;
  return [
    cos * scaleX,
    sin * scaleX,
    -(isSheared ? Math.sin(yAngle) : sin) * scaleY,
    (isSheared ? Math.cos(yAngle) : cos) * scaleY,
    row[at]!,
    row[at + 1]!,
  ];
}
