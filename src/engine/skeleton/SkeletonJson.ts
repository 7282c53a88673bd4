import type { Rect } from "../geometry";
import type { CurveData } from "./curve";
import type { Bone } from "./Rig";

/** What both forms of skeleton files say. Whatever has its default may be left out. */
export interface SkeletonJson {
  skeleton?: Partial<Rect> & { spine?: string };
  bones?: BoneJson[];
  slots?: SlotJson[];
  ik?: IkJson[];
  transform?: TransformJson[];
  path?: PathJson[];
  /** In older files by name. */
  skins?: SkinJson[] | Record<string, AttachmentsJson>;
  events?: Record<string, EventJson>;
  animations?: Record<string, AnimationJson>;
}

type Numbers<K extends string> = Partial<Record<K, number>>;

export interface BoneJson extends Numbers<"x" | "y" | "rotation" | "scaleX" | "scaleY" | "shearX" | "shearY" | "length"> {
  name: string;
  parent?: string;
  transform?: Bone["inherit"];
  /** Whether it's only there while the worn skin lists it. */
  skin?: boolean;
}

export interface SlotJson {
  name: string;
  bone: string;
  attachment?: string | null;
  color?: string;
  dark?: string;
  blend?: string;
}

export interface ConstraintJson {
  name: string;
  /** One numbering for all kinds of constraints. */
  order?: number;
  skin?: boolean;
  bones: string[];
  /** Name of a bone, for paths of a slot. */
  target: string;
}
export interface IkJson extends ConstraintJson, IkKey {
  uniform?: boolean;
}
export interface TransformJson extends ConstraintJson, TransformKey, Numbers<"rotation" | "x" | "y" | "scaleX" | "scaleY" | "shearY"> {
  local?: boolean;
  relative?: boolean;
}
export interface PathJson extends ConstraintJson, PathKey {
  positionMode?: "fixed" | "percent";
  spacingMode?: "length" | "fixed" | "percent";
  rotateMode?: "tangent" | "chain" | "chainScale";
  rotation?: number;
}

export interface SkinJson {
  name: string;
  bones?: string[];
  ik?: string[];
  transform?: string[];
  path?: string[];
  attachments?: AttachmentsJson;
}
/** By slot, then by the key that slots and animations name. */
export type AttachmentsJson = Record<string, Record<string, AttachmentJson>>;
export interface AttachmentJson extends Numbers<"x" | "y" | "rotation" | "scaleX" | "scaleY" | "width" | "height" | "vertexCount"> {
  type?: string;
  name?: string;
  path?: string;
  color?: string;
  uvs?: number[];
  triangles?: number[];
  vertices?: number[];
  /** For a linked mesh: the key and the skin of the mesh whose shape it has. */
  parent?: string;
  skin?: string;
  /** Whether a linked mesh also follows that mesh's deforming. */
  deform?: boolean;
  closed?: boolean;
  /** Name of the last slot that is clipped. */
  end?: string;
}

export interface EventJson {
  int?: number;
  float?: number;
  string?: string;
}

export interface KeyJson extends CurveData {
  time?: number;
}
export interface BoneKey extends KeyJson {
  x?: number;
  y?: number;
  angle?: number;
}
export interface SlotKey extends KeyJson {
  /** Name of an attachment. */
  name?: string | null;
  color?: string;
  light?: string;
  dark?: string;
}
export interface IkKey extends KeyJson {
  mix?: number;
  softness?: number;
  bendPositive?: boolean;
  compress?: boolean;
  stretch?: boolean;
}
export interface TransformKey extends KeyJson, Numbers<"rotateMix" | "translateMix" | "scaleMix" | "shearMix"> {}
export interface PathKey extends KeyJson, Numbers<"position" | "spacing" | "rotateMix" | "translateMix"> {}
export interface DeformKey extends KeyJson {
  offset?: number;
  vertices?: number[];
}
export interface SlotOffset {
  slot: string;
  offset: number;
}
export interface OrderKey {
  time?: number;
  offsets?: SlotOffset[];
}

type Timelines<K> = Record<string, Record<string, K[]>>;
export interface AnimationJson {
  /** In seconds, for an animation without keys. */
  duration?: number;
  slots?: Timelines<SlotKey>;
  bones?: Timelines<BoneKey>;
  ik?: Record<string, IkKey[]>;
  transform?: Record<string, TransformKey[]>;
  path?: Timelines<PathKey>;
  /** Older name of `path`. */
  paths?: Timelines<PathKey>;
  /** By skin, slot and attachment. */
  deform?: Record<string, Timelines<DeformKey>>;
  drawOrder?: OrderKey[];
  /** Older name of `drawOrder`. */
  draworder?: OrderKey[];
  events?: (EventJson & { time?: number; name: string })[];
}
