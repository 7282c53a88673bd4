import { beforeEach, expect, test, vi } from "vitest";
import "@/screens";
import type { BuffResLO } from "@/config/battle";
import { PropertyColorLO } from "@/config/item";
import { CanyonLO } from "@/config/pve";
import { NodeObjectFactory, NodeObjectType } from "@/core/pool/NodeObjectFactory";
import { Bundle } from "@/engine/Bundle";
import type { Node } from "@/engine/Node";
import { Prefab } from "@/engine/Prefab";
import { Stage } from "@/engine/Stage";
import { List } from "@/extension/basecore/List";
import { Fsm } from "@/extension/fsm/Fsm";
import { GameSpine } from "@/extension/game/GameSpine";
import type { BattleEntityModel } from "@/module/battle/component/BattleEntityModel";
import { BattleHUD } from "@/module/battle/component/BattleHUD";
import { BattleBuffEffectList } from "@/module/battle/component/BattleBuffEffectList";
import { BattleDamageJump, DamageStyle } from "@/module/battle/component/BattleDamageJump";
import { BattleHitCountBoard } from "@/module/battle/component/BattleHitCountBoard";
import { BattleMsgJump } from "@/module/battle/component/BattleMsgJump";
import { BattleUserCmdMgr } from "@/module/battle/BattleUserCmdMgr";
import { shareOfRound } from "@/rules/idleGold";
import { BattleExpressionDyingType as Way } from "@/module/battle/expression/BattleExpressionDyingType";
import { BattleData } from "@/module/battle/vos/BattleData";
import { BattleEntityData } from "@/module/battle/vos/BattleEntityData";
import { BattleTeamData } from "@/module/battle/vos/BattleTeamData";
import { CanyonModule } from "@/module/canyon/CanyonModule";
import { RewardList } from "@/module/common/entites/RewardList";
import { HangUpModule, HangUpModuleEventType } from "@/module/hangup/HangUpModule";
import { files } from "@/platform/files";
import { EBattleType_Battle_Enum, EBuffType_Battle_Enum as Buff } from "@/proxy/proto/BattleProto";
import { BattleEntityType as Type } from "@/rules/battle/BattleClientDef";
import { readAsset, until } from "../../support/client";
import { step, tap } from "../../support/scene";
import { fillTable } from "../../support/tables";

let scene: Node;
let hud: BattleHUD;
const pool = (): Node | undefined => NodeObjectFactory.Ins.get(NodeObjectType.BattleHeroObj);
const entity = (entityId: number, more: Partial<BattleEntityData> = {}): BattleEntityData =>
  Object.assign(new BattleEntityData(), { entityId, life: 100, lifeMax: 100 }, more);
const show = (...entities: BattleEntityData[]): void => hud.updateEntities(List.of(entities));
const model = (id: number): BattleEntityModel => hud.getEntity(id) as BattleEntityModel;

beforeEach(async () => {
  files.use({ read: readAsset, url: (address) => address });
  while (pool());
  scene = (await Bundle.asset("battle/prefabs/battle_hud", Prefab)).instantiate();
  Stage.Ins.run(scene);
  step();
  hud = scene.getComponent(BattleHUD)!;
  hud.updateData(Object.assign(new BattleData(), { uuid: "1" }));
});

test("whoever is active and alive stands on the field; heroes alone come back from the pool", () => {
  const [hero, waiting, trainer] = [entity(1101), entity(1102, { active: false }), entity(1199, { entityType: Type.SUMMONER })];
  show(hero, waiting, trainer);
  expect([1101, 1102, 1199].map((id) => !!hud.getEntity(id))).toEqual([true, false, true]);
  const { node } = model(1101);

  show(entity(1101, { isDead: true }));
  expect(hud.getEntity(1101)).toBeUndefined();
  expect([pool(), pool()]).toEqual([node, undefined]);

  hud.cacheHero = false;
  show(hero);
  show();
  expect(pool()).toBeUndefined();
});

test("an idle battle's dying enemy stays until its expression has ended, and heroes stay anyway", () => {
  const enemy = entity(2101, { exitWay: Way.FlyExit });
  show(entity(1101), enemy, entity(2102));
  const { node } = model(2101);
  Object.assign(enemy, { isDead: true, life: 0 });
  hud.updateEntity(enemy);
  hud.hangupEntity();
  expect([node.activeInHierarchy, hud.getEntity(1101), hud.getEntity(2102)]).toEqual([true, expect.anything(), undefined]);
  hud.hangupEntity();
  expect(node.activeInHierarchy).toBe(true);
  step(1);
  hud.hangupEntity();
  expect(node.activeInHierarchy).toBe(false);
  // Whoever takes the node next finds nothing of the fall.
  show(enemy, entity(2103));
  expect(model(2103).node.find("body")).toMatchObject({ x: 0, y: 0, angle: 0, opacity: 255 });
});

test("blows land at the bones of the model, and a boss is half as high again", async () => {
  show(entity(1101, { model: "1003", modelScale: 0.8, scale: 1.5 }), entity(1102));
  await until(() => model(1101).model!.isLoaded);
  const { node, modelScale, hitNode, topNode } = model(1101);
  expect([modelScale, hitNode!.y, topNode!.y]).toEqual([expect.closeTo(1.2), expect.closeTo(110 * 0.8), expect.closeTo(255 * 1.2)]);
  expect([node.width, node.height]).toEqual([135, expect.closeTo(255 * 1.2)]);
  expect(model(1102).node.height).toBe(0);
});

test("whoever isn't seen has no life over his place either", async () => {
  const hidden = entity(1101, { model: "1003", visible: false });
  show(hidden);
  await until(() => model(1101).model!.isLoaded);
  const isSeen = (): boolean[] => [model(1101).node, model(1101).getUIInfo()!.node].map((node) => !node.culled);
  expect(isSeen()).toEqual([false, false]);
  hidden.visible = true;
  show(hidden);
  expect(isSeen()).toEqual([true, true]);
});

test("the winners cheer until the next battle begins", () => {
  const enemy = entity(2101, { camp: 2 });
  // One of theirs had fallen before the battle.
  show(entity(1101, { camp: 1 }), enemy, entity(2102, { camp: 2, life: 0 }));
  const state = (): string => model(1101).getComponent(Fsm)!["current"]!.name;
  const before = state();
  hud.updateEntity(Object.assign(enemy, { isDead: true, life: 0 }));
  expect([before, state()]).toEqual(["daiji", "shengli"]);
  hud.updateData(Object.assign(new BattleData(), { uuid: "2" }));
  expect(state()).toBe("daiji");
});

test("a buff that a whole side gets is told once", () => {
  const words = scene.getComponentInChildren(BattleMsgJump)!;
  show(...[1101, 1102, 2101].map((id) => entity(id)));
  const told = (): number => words["queue"].length;
  for (const id of [1101, 1102, 2101]) hud.addDamage(id, 0, id, 0, 0, 0, 0, Buff.AttackAdd);
  expect(told()).toBe(2);
  step(1);
  hud.addDamage(4, 0, 1102, 0, 0, 0, 0, Buff.AttackAdd);
  expect(told()).toBe(1);
  // Each blow that a shield takes is told.
  for (const key of [5, 6]) hud.addDamage(key, 2101, 1101, 1, 7, 0, 0, Buff.Shield5);
  expect(told()).toBe(3);
});

test("only parts of the record that are marked are drawn anew", () => {
  const hero = entity(1101);
  show(hero);
  const list = model(1101).getComponent(BattleBuffEffectList)!;
  const opacity = (): number => (step(0.5), list.node.opacity);
  hero.buffs = [1, 2].map((xId) => ({ xId, type: Buff.Stealth, value: 0, config: undefined }));
  hud.updateEntity(hero);
  expect(opacity()).toBe(255);
  show(hero);
  expect(opacity()).toBeLessThan(255);
  hero.buffs.pop();
  show(hero);
  expect(opacity()).toBeLessThan(255);
  hero.buffs.pop();
  show(hero);
  expect(opacity()).toBe(255);
});

test("both sides stand over a battle that fills the screen, but over none that has yet to come or goes on by itself", async () => {
  const view = (await Bundle.asset("battle/prefabs/view/battle_view", Prefab)).instantiate();
  Stage.Ins.run(view);
  step();
  const { EBattleTypeHangUpSystem: idle, EBattleTypeQualifying: arena } = EBattleType_Battle_Enum;
  const isShown = (battleType?: EBattleType_Battle_Enum): boolean => {
    const battle = Object.assign(new BattleData(), { uuid: `${battleType}`, battleType });
    if (battleType) view.getComponentInChildren(BattleHUD)!.updateData(battle);
    return view.find("controls")!.find("panel")!.active;
  };
  expect([isShown(), isShown(arena), isShown(idle)]).toEqual([false, true, false]);
});

test("the board counts each hit of the skill once", () => {
  const board = scene.getComponentInChildren(BattleHitCountBoard)!;
  const hit = (key: number, id = 2101, skill = 7, change = -5): void => hud.addDamage(key, id, 1101, 1, skill, change, 0, 0);
  const count = (): unknown => board.node.opacity && board.hit_label!.string;
  hud.startRecordHit(2101, 7);
  for (const [key, id, skill, change] of [[1], [1], [2, 2102], [3, 2101, 8], [4, 2101, 7, 5], [5]] as const) hit(key, id, skill, change);
  expect(count()).toBe("2");
  hud.startRecordHit(2101, 8);
  hit(6, 2101, 8);
  expect(count()).toBe("3");
  hud.isBackground = true;
  hit(7, 2101, 8);
  expect(count()).toBe("3");
  hud.finishRecordHit();
  expect(count()).toBe(0);
});

test("a buff without numbers of its own style has the usual ones", () => {
  const jump = scene.getComponentInChildren(BattleDamageJump)!;
  expect(jump.getStyleForBuffType(Buff.Sign)).toBe(jump["damageStyles"][DamageStyle.Default]);
  expect(jump.getStyleForBuffType(Buff.Firing)).not.toBe(jump["damageStyles"][DamageStyle.Default]);
});

test("a buff shows one effect however often it is borne, on the side that its bearer faces, and that of his skin", () => {
  const looks = { modelId: "buff_fire", effectPosition: 0, effectlayer: 2, derma: [[7, "buff_ice"]] } as unknown as BuffResLO;
  const buff = (xId: number, config: BuffResLO | undefined = looks) => ({ xId, type: Buff.Firing, value: 0, config });
  const enemy = entity(2101, { camp: 2, buffs: [buff(1), buff(2)] });
  const effects = (): string[] => {
    show(enemy);
    return model(2101).topNode!.children.map(({ children: [body], zIndex }) => {
      return `${zIndex} ${body!.getComponent(GameSpine)!.source} ${body!.scaleX}`;
    });
  };
  expect(effects()).toEqual(["2 battleSkillRes/prefabs/buff_fire -1"]);
  enemy.dermaCode = 7;
  expect(effects()).toEqual(["2 battleSkillRes/prefabs/buff_ice -1"]);
  enemy.buffs = [buff(3, { ...looks, modelId: "" } as BuffResLO)];
  expect(effects()).toEqual([]);
});

test.each([[1, 3], [2, 3], [3, 4]])("round %i of three brings its share of ten coins: %i", (round, share) => {
  expect(shareOfRound(10, round, 3)).toBe(share);
});

test("the coins of the fallen come into the purse though the next battle has begun", () => {
  const idle = (uuid: string): void =>
    hud.updateData(Object.assign(new BattleData(), { uuid, battleType: EBattleType_Battle_Enum.EBattleTypeHangUpSystem }));
  const coins = (): number => scene.find("rewards")!.children.length;
  idle("2");
  const enemy = entity(2101, { camp: 2 });
  show(entity(1101, { camp: 1 }), enemy);
  hud.updateEntity(Object.assign(enemy, { isDead: true, life: 0 }));
  const fallen = coins();
  expect(fallen).toBeGreaterThan(0);
  step(0.5);
  idle("3");
  expect(coins()).toBe(fallen);
  step(1);
  expect(coins()).toBe(0);
});

test("who loses a round gets no coins for those who fell", () => {
  hud.updateData(Object.assign(new BattleData(), { uuid: "2", battleType: EBattleType_Battle_Enum.EBattleTypeHangUpSystem }));
  const [hero, foe] = [entity(1101, { camp: 1 }), entity(2101, { camp: 2 })];
  show(hero, foe, entity(2102, { camp: 2 }));
  hud.updateTeam(List.of([Object.assign(new BattleTeamData(), { camp: 2, sumHp: 100 })]));
  for (const one of [foe, hero]) hud.updateEntity(Object.assign(one, { isDead: true, life: 0 }));
  const told = vi.fn();
  HangUpModule.Ins.addListener(HangUpModuleEventType.CollectCoin, told);
  step(2);
  expect([scene.find("rewards")!.children.length > 0, told.mock.calls.length]).toEqual([true, 0]);
});

test("enemies of the canyon drop their rewards though the battle before was skipped", async () => {
  fillTable(PropertyColorLO, [{ type: 1, code: 1 }]);
  fillTable(CanyonLO, [{ id: 1, rewards: new RewardList([1, 1, 5]) }]);
  CanyonModule.Ins.stageInfo = { stageId: 1 };
  scene = (await Bundle.asset("canyon/prefabs/view/battle_view", Prefab)).instantiate();
  Stage.Ins.run(scene);
  step();
  hud = scene.getComponentInChildren(BattleHUD)!;
  for (const uuid of ["2", "3"]) {
    hud.updateData(Object.assign(new BattleData(), { uuid, battleType: EBattleType_Battle_Enum.EBattleTypeCanyon }));
    const enemy = entity(2101, { camp: 2 });
    show(enemy, entity(2102, { camp: 2 }));
    hud.updateEntity(Object.assign(enemy, { isDead: true, life: 0 }));
    expect(scene.find("flights")!.children).toHaveLength(1);
    hud.endBattle();
  }
});

test("the second bar of a boss follows the first, however often the boss is hit", () => {
  const setLife = (sumHp: number): void =>
    hud.updateTeam(List.of([Object.assign(new BattleTeamData(), { camp: 2, sumHp, sumMaxHp: 100 })]));
  const [first, second] = ["hpline", "hpline2"].map((name) => scene.find(name)!);
  setLife(100);
  const full = second!.width;
  for (let life = 99; life >= 50; life--) {
    setLife(life);
    step(0.1);
  }
  expect(second!.width / full).toBeLessThan(0.65);
  step(0.5);
  step(0.5);
  expect([second!.width, first!.width / full]).toEqual([first!.width, 0.5]);
});

test("a tap on an idle battle sends the torch's fire there; other battles take none", () => {
  const { EBattleTypeHangUpSystem: idle, EBattleTypeQualifying: arena } = EBattleType_Battle_Enum;
  for (const battleType of [arena, idle]) {
    hud.updateData(Object.assign(new BattleData(), { uuid: String(battleType), battleType }));
    step();
    tap({ x: 120, y: -80 });
  }
  expect(BattleUserCmdMgr.Ins.getCmdList(arena)).toEqual([]);
  expect(BattleUserCmdMgr.Ins.getCmdList(idle)).toMatchObject([{ args: { pos: { x: 120, y: -80 } } }]);
});
