// What presentations of skills are put together from. Times are in seconds, places in units of the scene; "forwards" is
// towards the enemies. `npm run look -- 12010011` shows a skill as a strip of pictures.
import {
  type BaseActionBtNodeVo, CameraShakeBtNodeVo, PlayActionBtNodeVo, PlaySoundBtNodeVo, RecordHitBtNodeVo, WaitBtNodeVo,
} from "@/core/behavior_tree/actions";
import { type BaseBtNodeVo, node } from "@/core/behavior_tree/BtNode";
import { ParallelBtNodeVo, SequenceBtNodeVo } from "@/core/behavior_tree/composites";
import { DelayBtNodeVo, SyncRunBtNodeVo, TrueBtNodeVo } from "@/core/behavior_tree/decorators";
import {
  BulletAimTargetBtNodeVo, BulletFaceTargetBtType as Face, BulletImmediatelyBtNodeVo, BulletLinearBtNodeVo,
} from "@/module/battle/behavior/bullets";
import { PlayEffectBtNodeVo, PlayYellSkillBtNodeVo } from "@/module/battle/behavior/effects";
import { MoveToBtNodeVo } from "@/module/battle/behavior/moves";
import { EffectLayerBtType as Layer } from "@/module/battle/effect/BaseEffect";
import { EffectPositionBtType as At, ResultSideBtType as Whom } from "@/module/battle/utils/BehaviorTreeUtils";

export { At, Face, Layer, Whom };

/** Nodes that follow one another. */
export type Steps = BaseBtNodeVo[];
/** Presentations by the ids of the skills that they are for, parted by blanks. */
export type Skills = Record<string, Steps>;

type Fields<T> = Partial<Omit<T, "parser">>;

export const row = (...Children: Steps): BaseBtNodeVo => node(SequenceBtNodeVo, { Children });
export const together = (...Children: Steps): BaseBtNodeVo => node(ParallelBtNodeVo, { Children });
/** Goes on beside all that follows. */
export const beside = (...steps: Steps): BaseBtNodeVo => node(SyncRunBtNodeVo, { Child: row(...steps) });
/** What needs somebody: if nobody is there, the rest goes on without it. */
export const perhaps = (...steps: Steps): BaseBtNodeVo => node(TrueBtNodeVo, { Child: row(...steps) });
export const after = (Duration: number, ...steps: Steps): BaseBtNodeVo => node(DelayBtNodeVo, { Duration, Child: row(...steps) });

export const wait = (Duration: number): BaseActionBtNodeVo => node(WaitBtNodeVo, { Duration });
export const sound = (Name: string): BaseActionBtNodeVo => node(PlaySoundBtNodeVo, { Name });
export const shake = (Strength: number, Duration = 0.3): BaseActionBtNodeVo => node(CameraShakeBtNodeVo, { Strength, Duration });
/** What the caster's model plays: gongji and gongji2 strike after half their time, jineng casts. */
export const act = (Action: string, Pace = 1): BaseActionBtNodeVo => node(PlayActionBtNodeVo, { Action, Pace });
export const show = (Effect: string, fields: Fields<PlayEffectBtNodeVo> = {}): BaseActionBtNodeVo =>
  node(PlayEffectBtNodeVo, { ...fields, Effect });

/** Takes the caster there: to the first enemy who is hit. */
export const go = (fields?: Fields<MoveToBtNodeVo>): BaseActionBtNodeVo => node(MoveToBtNodeVo, fields);
/** Leaps there. */
export const leap = (Height: number, fields?: Fields<MoveToBtNodeVo>): BaseActionBtNodeVo =>
  go({ Height, Duration: 0.28, Action: "gongji2", ...fields });

/** The blows of the caster's own hands. */
export const strike = (HitEffect: string, fields?: Fields<BulletImmediatelyBtNodeVo>): BaseBtNodeVo =>
  node(BulletImmediatelyBtNodeVo, { ...fields, HitEffect });
export const shoot = (Effect: string, HitEffect: string, fields?: Fields<BulletLinearBtNodeVo>): BaseBtNodeVo =>
  node(BulletLinearBtNodeVo, { ...fields, Effect, HitEffect });
export const beam = (Effect: string, HitEffect: string, fields?: Fields<BulletAimTargetBtNodeVo>): BaseBtNodeVo =>
  node(BulletAimTargetBtNodeVo, { ...fields, Effect, HitEffect });
/** What friends get of it. */
export const help = (HitEffect: string, fields?: Fields<BulletImmediatelyBtNodeVo>): BaseBtNodeVo =>
  node(BulletImmediatelyBtNodeVo, { Whom: Whom.Friends, HitSound: "Battle_Heal", Shake: 0, EffectOffset: { x: 0, y: 0 }, ...fields, HitEffect });

/** Runs there and strikes. */
export const melee = (HitEffect: string, fields?: Fields<BulletImmediatelyBtNodeVo>): Steps =>
  [go(), act("gongji", 1.3), wait(0.23), strike(HitEffect, fields), wait(0.24)];
/** Throws or shoots from where the caster stands. */
export const ranged = (Effect: string, HitEffect: string, fields?: Fields<BulletLinearBtNodeVo>): Steps =>
  [act("gongji", 1.3), wait(0.22), sound("Battle_Attack"), shoot(Effect, HitEffect, fields), wait(0.12)];
/** Gathers strength for what follows, whose hits are counted; their number can be read for a while. */
export const fury = (...steps: Steps): Steps => [
  node(PlayYellSkillBtNodeVo), sound("Battle_Skill"), show("charge", { At: At.Source }), act("jineng", 1.6), wait(0.42),
  node(RecordHitBtNodeVo), ...steps, beside(wait(0.8), node(RecordHitBtNodeVo, { On: false })),
];
