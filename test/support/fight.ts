import { vi } from "vitest";
import { BehaviorTree } from "@/core/behavior_tree/BehaviorTree";
import type { BaseBtNodeVo } from "@/core/behavior_tree/BtNode";
import { Node } from "@/engine/Node";
import { Prefab } from "@/engine/Prefab";
import { Stage } from "@/engine/Stage";
import { List } from "@/extension/basecore/List";
import { BattleBlackboard } from "@/module/battle/BattleBlackboard";
import { BattleScene } from "@/module/battle/BattleScene";
import { BattleHUD } from "@/module/battle/component/BattleHUD";
import { SkillBTDataLoader } from "@/module/battle/SkillBTDataLoader";
import { BattleData } from "@/module/battle/vos/BattleData";
import { BattleEntityData } from "@/module/battle/vos/BattleEntityData";
import { BattleResTypes, BattleResVo } from "@/module/battle/vos/BattleResVo";
import { BattleTeamData } from "@/module/battle/vos/BattleTeamData";
import type { BattleVo } from "@/module/battle/vos/BattleVo";
import { BattleCampPosType as Camp } from "@/rules/battle/BattleClientDef";
import type { BattleRes } from "@/rules/battle/IBattleAgency";

export const [HERO, MATE, FOE] = [1101, 1102, 2101];

/** Sets up two heroes against one enemy, each with 100 life. */
export function startFight() {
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
  const teams = [200, 100].map((life, i) => Object.assign(new BattleTeamData(), { camp: i + 1, sumHp: life, sumMaxHp: life }));
  const data = Object.assign(new BattleData(), { uuid: "b" });
  scene.setData({} as BattleVo, data, new List(...teams), List.of(entities));
  const told: unknown[] = [];
  scene.listener = { onSkillDone: (...skill) => void told.push(skill) };
  const numbers: [number, number][] = [];
  vi.spyOn(hud, "addDamage").mockImplementation((...[, , targetId, , , change]) => void numbers.push([targetId, change]));
  return { scene, teams, told, numbers, of: (id: number) => entities.find(({ entityId }) => entityId === id)! };
}

let ids = 0;
export const result = (res: BattleRes, type = BattleResTypes.SkillAI): BattleResVo =>
  Object.assign(new BattleResVo({ sourceId: HERO, skillId: 7, effectId: 70, ...res }, ++ids), { battleUUID: "b", resType: type });
export const cast = (anger = 0) => result({ entityId: HERO, effectId: 0, life: 100, anger });
export const blow = (entityId: number, value: number, life: number, more: BattleRes = {}) => result({ entityId, value, life, ...more });

/** Sets the presentations of the skills from id 7 on. */
export const mockSkillLooks = (...looks: BaseBtNodeVo[]) =>
  vi.spyOn(SkillBTDataLoader.Ins, "getSkillBtVo").mockImplementation((id) => ({ Skills: [], Node: looks[id - 7] ?? null }));
