import { expect, test, vi } from "vitest";
import { BehaviorTree } from "@/core/behavior_tree/BehaviorTree";
import { type BaseBtNodeVo, node } from "@/core/behavior_tree/BtNode";
import { Node } from "@/engine/Node";
import { Prefab } from "@/engine/Prefab";
import { Stage } from "@/engine/Stage";
import { List } from "@/extension/basecore/List";
import { BattleBlackboard } from "@/module/battle/BattleBlackboard";
import { BattleScene } from "@/module/battle/BattleScene";
import { BulletImmediatelyBtNodeVo, BulletLinearBtNodeVo } from "@/module/battle/behavior/bullets";
import { CallEntityBtNodeVo } from "@/module/battle/behavior/moves";
import { BattleHUD } from "@/module/battle/component/BattleHUD";
import { SkillBTDataLoader } from "@/module/battle/SkillBTDataLoader";
import { BattleData } from "@/module/battle/vos/BattleData";
import { BattleEntityData } from "@/module/battle/vos/BattleEntityData";
import { BattleResTypes, BattleResVo } from "@/module/battle/vos/BattleResVo";
import { BattleTeamData } from "@/module/battle/vos/BattleTeamData";
import type { BattleVo } from "@/module/battle/vos/BattleVo";
import { BattleCampPosType as Camp } from "@/rules/battle/BattleClientDef";
import type { BattleRes } from "@/rules/battle/IBattleAgency";
import { step } from "../../support/scene";

const [HERO, MATE, FOE] = [1101, 1102, 2101];

/** Two heroes against one enemy, all with a life of 100 and in their places. */
function stage() {
  const root = new Node();
  const hud = root.addComponent(BattleHUD);
  hud.heroPerfab = new Prefab({ BattleBaseModel: {} });
  hud.objsLayer = new Node();
  root.addChild(hud.objsLayer);
  const blackboard = new BattleBlackboard();
  blackboard.hudNode = root;
  root.attach(blackboard);
  root.attach(new BehaviorTree());
  const scene = new BattleScene();
  root.attach(scene);
  Stage.Ins.run(root);

  const entities = [HERO, MATE, FOE].map((entityId, i) => {
    const pos = { x: entityId === FOE ? 140 : -100 * (i + 1), y: -50, z: 0 };
    const side = entityId === FOE ? { camp: 2, campPosType: Camp.Right } : { camp: 1, campPosType: Camp.Left };
    return Object.assign(new BattleEntityData(), { entityId, ...side, life: 100, lifeMax: 100, pos, initPos: { ...pos } });
  });
  const teams = [1, 2].map((camp) => Object.assign(new BattleTeamData(), { camp, sumHp: 300 - camp * 100, sumMaxHp: 300 - camp * 100 }));
  const data = Object.assign(new BattleData(), { uuid: "b" });
  scene.setData({} as BattleVo, data, new List(...teams), List.of(entities));
  const told: unknown[] = [];
  scene.listener = { onSkillDone: (...skill) => void told.push(skill) };
  const numbers: [number, number][] = [];
  vi.spyOn(hud, "addDamage").mockImplementation((...[, entityId, , , , change]) => void numbers.push([entityId, change]));
  return { scene, teams, told, numbers, of: (id: number) => entities.find(({ entityId }) => entityId === id)! };
}

let ids = 0;
const result = (res: BattleRes, type = BattleResTypes.SkillAI): BattleResVo =>
  Object.assign(new BattleResVo({ sourceId: HERO, skillId: 7, effectId: 70, ...res }, ++ids), { battleUUID: "b", resType: type });
const cast = (anger = 0) => result({ entityId: HERO, effectId: 0, life: 100, anger });
const blow = (entityId: number, value: number, life: number, more: BattleRes = {}) => result({ entityId, value, life, ...more });

const looksLike = (...looks: BaseBtNodeVo[]) =>
  vi.spyOn(SkillBTDataLoader.Ins, "getSkillBtVo").mockImplementation((id) => ({ Skills: [], Node: looks[id - 7] ?? null }));

test("an action counts when it's seen, and the next one follows it", () => {
  const { scene, teams, told, numbers, of } = stage();
  scene.playAction([cast(20), blow(FOE, -60, 40, { buffAdd: new List({ xId: 1, type: 6, value: 5 }) as never }), blow(HERO, 5, 100)]);
  scene.playAction([cast(40), blow(FOE, -70, 0, { buffRemove: new List(1) })]);
  expect([numbers, scene.isDone]).toEqual([[], false]);
  step(0.2);
  expect([of(HERO).anger, numbers, told]).toEqual([20, [], []]);
  step(0.3);
  expect([of(FOE).life, of(FOE).isDead, of(FOE).buffs.length, teams[1]!.sumHp, told]).toEqual([40, false, 1, 40, [[HERO, 7]]]);
  step(1);
  expect([of(FOE).life, of(FOE).isDead, of(FOE).buffs, told.length, scene.isDone]).toEqual([0, true, [], 2, true]);
  expect(numbers).toEqual([[FOE, -60], [HERO, 5], [FOE, -70]]);
});

test("several blows bring a result in parts, and one that no blow brings counts all the same", () => {
  const { scene, numbers, of } = stage();
  const blows = node(BulletImmediatelyBtNodeVo, { Count: 3, TriggerInterval: 0.1, HitFly: 50 });
  looksLike(blows, node(BulletLinearBtNodeVo, { IsTriggerAffect: false }));
  scene.playAction([cast(), blow(FOE, -10, 90), blow(MATE, 9, 100)]);
  step(1);
  expect(numbers).toEqual([[FOE, -3], [FOE, -4], [FOE, -3], [MATE, 9]]);
  expect(of(FOE).pos).toEqual(of(FOE).initPos);
  scene.playAction([cast(), blow(FOE, -10, 80, { skillId: 8 })]);
  step(1);
  expect([numbers.at(-1), of(FOE).life, scene.isDone]).toEqual([[FOE, -10], 80, true]);
});

test("shots of the torch overtake a blow on its way; a sham changes nothing", () => {
  const { scene, numbers, of } = stage();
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
  const { scene, numbers } = stage();
  scene.playAction([cast(), blow(FOE, -30, 70)]);
  scene.playBeside([blow(FOE, -30, 70)]);
  scene.skip();
  step(1);
  expect([numbers, scene.isDone]).toEqual([[], true]);
});

test("a bullet hits when its delay is over, and again after each interval", () => {
  const { scene, numbers, of } = stage();
  looksLike(node(BulletLinearBtNodeVo, { Duration: 0.3, Count: 2, TriggerInterval: 0.2, AffectId: 70 }));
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
  const { scene, of } = stage();
  Object.assign(of(MATE), { active: false, visible: false });
  looksLike(new CallEntityBtNodeVo());
  scene.playAction([cast(), blow(MATE, 0, 100)]);
  step(0.1);
  expect([of(MATE).active, of(MATE).visible]).toEqual([true, true]);
});
