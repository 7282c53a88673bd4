// What presentations of skills are put together from. Times are in seconds, places in units of the scene; "forwards" is
// towards the enemies.
import {
  type BaseActionBtNodeVo, CameraShakeBtNodeVo, PlayActionBtNodeVo, PlaySoundBtNodeVo, WaitBtNodeVo,
} from "@/core/behavior_tree/actions";
import { type BaseBtNodeVo, node } from "@/core/behavior_tree/BtNode";
import { ParallelBtNodeVo, SequenceBtNodeVo } from "@/core/behavior_tree/composites";
import { DelayBtNodeVo, SyncRunBtNodeVo } from "@/core/behavior_tree/decorators";
import {
  type BaseBulletBtNodeVo, BulletAimTargetBtNodeVo, BulletFaceTargetBtType, BulletImmediatelyBtNodeVo, BulletLinearBtNodeVo,
} from "@/module/battle/behavior/bullets";
import { PlayEffectBtNodeVo, PlayYellSkillBtNodeVo } from "@/module/battle/behavior/effects";
import { MoveToBtNodeVo } from "@/module/battle/behavior/moves";
import { EffectLayerBtType as Layer } from "@/module/battle/effect/BaseEffect";
import { EffectPositionBtType as At, ResultSideBtType as Whom } from "@/module/battle/utils/BehaviorTreeUtils";

export { At, BulletFaceTargetBtType as Face, Layer, Whom };

/** Nodes that follow one another. */
export type Steps = BaseBtNodeVo[];
/** Presentations by the ids of the skills that they are for, parted by blanks. */
export type Skills = Record<string, Steps>;

type Fields<T> = Partial<Omit<T, "parser">>;
const kind = <T extends BaseBtNodeVo>(type: new () => T) => (fields?: Fields<T>): T => node(type, fields);

export const row = (...Children: Steps): BaseBtNodeVo => node(SequenceBtNodeVo, { Children });
export const together = (...Children: Steps): BaseBtNodeVo => node(ParallelBtNodeVo, { Children });
/** Goes on beside all that follows. */
export const beside = (...steps: Steps): BaseBtNodeVo => node(SyncRunBtNodeVo, { Child: row(...steps) });
export const after = (Duration: number, ...steps: Steps): BaseBtNodeVo => node(DelayBtNodeVo, { Duration, Child: row(...steps) });

export const wait = (Duration: number): BaseActionBtNodeVo => node(WaitBtNodeVo, { Duration });
export const sound = (Name: string): BaseActionBtNodeVo => node(PlaySoundBtNodeVo, { Name });
export const shake = (Strength: number, Duration = 0.3): BaseActionBtNodeVo => node(CameraShakeBtNodeVo, { Strength, Duration });
/** What the caster's model plays: gongji and gongji2 strike, jineng casts. */
export const act = (Action: string, Pace = 1): BaseActionBtNodeVo => node(PlayActionBtNodeVo, { Action, Pace });
export const yell = kind(PlayYellSkillBtNodeVo);

/** Takes the caster there. */
export const go = kind(MoveToBtNodeVo);
export const show = (Effect: string, fields: Fields<PlayEffectBtNodeVo> = {}): BaseActionBtNodeVo => node(PlayEffectBtNodeVo, { ...fields, Effect });

/** The blows of the caster's own hands. */
export const strike = kind(BulletImmediatelyBtNodeVo);
export const shoot = (Effect: string, fields: Fields<BulletLinearBtNodeVo> = {}): BaseBulletBtNodeVo => node(BulletLinearBtNodeVo, { ...fields, Effect });
export const beam = (Effect: string, fields: Fields<BulletAimTargetBtNodeVo> = {}): BaseBulletBtNodeVo => node(BulletAimTargetBtNodeVo, { ...fields, Effect });
/** What friends get of it. */
export const help = (HitEffect: string, fields: Fields<BulletImmediatelyBtNodeVo> = {}): BaseBulletBtNodeVo =>
  node(BulletImmediatelyBtNodeVo, { Whom: Whom.Friends, HitSound: "Battle_Heal", EffectOffset: { x: 0, y: 0 }, ...fields, HitEffect });
