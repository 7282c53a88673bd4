import { ikConstraint } from "./constraints/ik";
import { pathConstraint } from "./constraints/path";
import { transformConstraint } from "./constraints/transform";
import { indexOf, type IndexByName } from "./names";
import type { Bend } from "./Pose";
import type { Constraint, Place, Slot } from "./Rig";
import type { ConstraintJson, IkKey, PathKey, SkeletonJson, TransformKey } from "./SkeletonJson";

/** Each kind has names of its own. */
type Kind = "ik" | "transform" | "path";

export interface NamedConstraint {
  kind: Kind;
  name: string;
  /** Whether it's only there while the worn skin lists it. */
  ofSkin: boolean;
  /** The bones that it needs. */
  bones: readonly number[];
  /** Where its numbers stand in a pose's values. */
  at: number;
  /** For limbs: their place in a pose's `bends`. */
  index: number;
  apply: Constraint;
}

interface Parts {
  boneIndex: IndexByName;
  slotIndex: IndexByName;
  slots: readonly Slot[];
  /** The values of the pose at rest, to which the constraints add theirs. */
  values: number[];
  bends: Bend[];
}

/** Returns the constraints in the order in which they apply. */
export function readConstraints(json: SkeletonJson, { boneIndex, slotIndex, slots, values, bends }: Parts): NamedConstraint[] {
  const constraints: (NamedConstraint & { order: number })[] = [];
  const add = (kind: Kind, json: ConstraintJson, bones: readonly number[], own: number[], apply: Constraint): void => {
    const { name, order = 0, skin = false } = json;
    constraints.push({ kind, name, order, ofSkin: skin, bones, at: values.length, index: bends.length, apply });
    values.push(...own);
  };
  const bonesOf = ({ name, bones }: ConstraintJson): number[] => {
    if (!bones?.length) throw new Error(`${name} moves no bone`);
    return bones.map((bone) => indexOf(boneIndex, bone));
  };
  for (const ik of json.ik ?? []) {
    const bones = bonesOf(ik);
    const target = indexOf(boneIndex, ik.target);
    const apply = ikConstraint({ bones, target, isUniform: !!ik.uniform, at: values.length, index: bends.length });
    add("ik", ik, [...bones, target], ikValues(ik), apply);
    bends.push(bendOf(ik));
  }
  for (const transform of json.transform ?? []) {
    const { local = false, relative = false, rotation = 0, x = 0, y = 0, scaleX = 0, scaleY = 0, shearY = 0 } = transform;
    const bones = bonesOf(transform);
    const target = indexOf(boneIndex, transform.target);
    const offset: Place = [x, y, rotation, scaleX, scaleY, 0, shearY];
    const apply = transformConstraint({ bones, target, isLocal: local, isRelative: relative, offset, at: values.length });
    add("transform", transform, [...bones, target], transformValues(transform), apply);
  }
  for (const path of json.path ?? []) {
    const { positionMode = "percent", spacingMode = "length", rotateMode = "tangent", rotation = 0 } = path;
    const bones = bonesOf(path);
    const slot = indexOf(slotIndex, path.target);
    const apply = pathConstraint({ bones, slot, positionMode, spacingMode, rotateMode, rotation, at: values.length });
    const { position = 0, spacing = 0 } = path;
    add("path", path, [...bones, slots[slot]!.bone], [position, spacing, ...pathMixes(path)], apply);
  }
  return constraints.sort((a, b) => a.order - b.order);
}

// Keys have the same defaults as constraints.
export const ikValues = ({ mix = 1, softness = 0 }: IkKey): number[] => [mix, softness];
export const bendOf = ({ bendPositive = true, compress = false, stretch = false }: IkKey): Bend => ({ bendPositive, compress, stretch });
export const transformValues = ({ rotateMix = 1, translateMix = 1, scaleMix = 1, shearMix = 1 }: TransformKey): number[] =>
  [rotateMix, translateMix, scaleMix, shearMix];
export const pathMixes = ({ rotateMix = 1, translateMix = 1 }: PathKey): number[] => [rotateMix, translateMix];
