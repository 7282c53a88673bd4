import { expect, test } from "vitest";
import { node } from "@/core/behavior_tree/BtNode";
import { List } from "@/extension/basecore/List";
import { BulletImmediatelyBtNodeVo, BulletLinearBtNodeVo } from "@/module/battle/behavior/bullets";
import { CallEntityBtNodeVo } from "@/module/battle/behavior/moves";
import { BattleResTypes } from "@/module/battle/vos/BattleResVo";
import { EEffectStatus_Battle_Enum as Status } from "@/proxy/proto/BattleProto";
import { blow, cast, FOE, HERO, MATE, mockSkillLooks, result, startFight } from "../../support/fight";
import { step } from "../../support/scene";

test("an action counts when it's seen, and the next one follows it", () => {
  const { scene, teams, told, numbers, of } = startFight();
  scene.playAction([cast(20), blow(FOE, -60, 40, { buffAdd: new List({ xId: 1, type: 6, value: 5 }) as never }), blow(HERO, 5, 100)]);
  scene.playAction([cast(40), blow(FOE, -70, 0, { buffRemove: new List(1) })]);
  expect([numbers, scene.isDone]).toEqual([[], false]);
  step(0.2);
  expect([of(HERO).anger, teams[0]!.sumAnger, numbers, told]).toEqual([20, 20, [], []]);
  step(0.3);
  expect([of(FOE).life, of(FOE).isDead, of(FOE).buffs.length, teams[1]!.sumHp, told]).toEqual([40, false, 1, 40, [[HERO, 7]]]);
  step(1);
  expect([of(FOE).life, of(FOE).isDead, of(FOE).buffs, told.length, scene.isDone]).toEqual([0, true, [], 2, true]);
  // The buff that came is told too, without a number.
  expect(numbers).toEqual([[FOE, -60], [FOE, 0], [HERO, 5], [FOE, -70]]);
});

test("anger that a triggered skill has brought comes with its end, and stays", () => {
  const { scene, of } = startFight();
  const gained = result({ entityId: HERO, sourceId: 0, skillId: 0, effectId: 0, life: 100, anger: 30 }, BattleResTypes.Unknown);
  scene.playInParallel([cast(), blow(HERO, 5, 100), blow(FOE, -100, 0), gained]);
  step(0.1);
  expect(of(HERO).anger).toBe(0);
  step(1);
  expect([of(FOE).isDead, of(HERO).anger]).toEqual([true, 30]);
});

test("several blows bring a result in parts, and one that no blow brings counts all the same", () => {
  const { scene, numbers, of } = startFight();
  const blows = node(BulletImmediatelyBtNodeVo, { Count: 3, TriggerInterval: 0.1, HitFly: 50 });
  mockSkillLooks(blows, node(BulletLinearBtNodeVo, { IsTriggerAffect: false }));
  scene.playAction([cast(), blow(FOE, -10, 90), blow(MATE, 9, 100)]);
  step(1);
  expect(numbers).toEqual([[FOE, -3], [FOE, -4], [FOE, -3], [MATE, 9]]);
  expect(of(FOE).pos).toEqual(of(FOE).initPos);
  scene.playAction([cast(), blow(FOE, -10, 80, { skillId: 8 })]);
  step(1);
  expect([numbers.at(-1), of(FOE).life, scene.isDone]).toEqual([[FOE, -10], 80, true]);
});

test("a critical blow holds the scene for a moment", () => {
  const { scene, numbers } = startFight();
  mockSkillLooks(node(BulletImmediatelyBtNodeVo, { Count: 2, TriggerInterval: 0.1 }));
  scene.playAction([cast(), blow(FOE, -10, 90, { status: 1 << Status.Crit })]);
  for (let time = 0; !numbers.length; time++) step(1 / 60);
  step(0.12);
  expect(numbers).toHaveLength(1);
  step(0.12);
  expect(numbers).toHaveLength(2);
});

test("shots of the torch overtake a blow on its way; a sham changes nothing", () => {
  const { scene, numbers, of } = startFight();
  const shot = (value: number, life: number) => Object.assign(blow(FOE, value, life, { sourceId: 1197 }), { resType: BattleResTypes.Cmd });
  scene.playAction([cast(), blow(FOE, -30, 70)]);
  scene.playCommand(shot(-10, 60));
  scene.playCommand(Object.assign(shot(-5, 60), { isSham: true, battleUUID: "" }));
  step(1);
  expect(numbers.map(([, change]) => change).toSorted()).toEqual([-10, -30, -5]);
  expect(of(FOE).life).toBe(60);
  scene.playAction([cast(), blow(FOE, -10, 50)]);
  step(1);
  expect(of(FOE).life).toBe(50);
});

test("a skipped battle has nothing left to show", () => {
  const { scene, numbers } = startFight();
  scene.playAction([cast(), blow(FOE, -30, 70)]);
  scene.playInParallel([blow(FOE, -30, 70)]);
  scene.skip();
  step(1);
  expect([numbers, scene.isDone]).toEqual([[], true]);
});

test("a bullet hits when its delay is over, and again after each interval", () => {
  const { scene, numbers, of } = startFight();
  mockSkillLooks(node(BulletLinearBtNodeVo, { Duration: 0.3, Count: 2, TriggerInterval: 0.2, AffectId: 70 }));
  scene.playAction([cast(), blow(FOE, -20, 80), blow(FOE, -5, 75, { effectId: 71 })]);
  step(0.28);
  expect(numbers).toEqual([]);
  step(0.1);
  expect(numbers).toEqual([[FOE, -10]]);
  step(0.2);
  // What the bullet doesn't bring counts behind it.
  expect([numbers, of(FOE).life]).toEqual([[[FOE, -10], [FOE, -10], [FOE, -5]], 75]);
});

test("whom a skill calls takes the field", () => {
  const { scene, of } = startFight();
  Object.assign(of(MATE), { active: false, visible: false });
  mockSkillLooks(new CallEntityBtNodeVo());
  scene.playAction([cast(), blow(MATE, 0, 100)]);
  step(0.1);
  expect([of(MATE).active, of(MATE).visible]).toEqual([true, true]);
});
