import { BehaviorTree } from "@/core/behavior_tree/BehaviorTree";
import { UIMgr } from "@/core/manager/UIMgr";
import type { Node } from "@/engine/Node";
import { makePrefab } from "@/engine/Prefab";
import { Stage } from "@/engine/Stage";
import { List } from "@/extension/basecore/List";
import { GameSpine } from "@/extension/game/GameSpine";
import { UILayerType } from "@/extension/view/ViewEnums";
import { BattleScene } from "@/module/battle/BattleScene";
import { SkillBTDataLoader } from "@/module/battle/SkillBTDataLoader";
import { BattleUtils } from "@/module/battle/utils/BattleUtils";
import { BattleData } from "@/module/battle/vos/BattleData";
import { BattleEntityData } from "@/module/battle/vos/BattleEntityData";
import { BattleResTypes, BattleResVo } from "@/module/battle/vos/BattleResVo";
import { BattleTeamData } from "@/module/battle/vos/BattleTeamData";
import type { BattleVo } from "@/module/battle/vos/BattleVo";
import { BattleCampPosType, BattleEntityType, BattlePosConfigType } from "@/rules/battle/BattleClientDef";
import type { BattleRes } from "@/rules/battle/IBattleAgency";

const HEROES = ["1004", "1001", "1003", "1007", "1005"];
const ENEMIES = ["2003", "2001", "2002", "2004", "2006"];

/** The trainer's position. */
const TRAINER = 99;

function trainer(): BattleEntityData {
  const [hero] = team(1, ["ZZX_skin_01"]);
  const entityId = 1100 + TRAINER;
  const initPos = BattleUtils.GetPosByID(entityId, BattlePosConfigType.Hangup, BattleCampPosType.Left, { x: 0, y: 0, z: 0 });
  return Object.assign(hero!, { entityId, entityType: BattleEntityType.SUMMONER, pos: { ...initPos }, initPos });
}

function team(camp: 1 | 2, models: string[]): BattleEntityData[] {
  const campPosType = camp === 1 ? BattleCampPosType.Left : BattleCampPosType.Right;
  return models.map((model, i) => {
    const entityId = camp * 1000 + 101 + i;
    const initPos = BattleUtils.GetPosByID(entityId, BattlePosConfigType.Hangup, campPosType, { x: 0, y: 0, z: 0 });
    return Object.assign(new BattleEntityData(), {
      entityId, camp, campPosType, model, pos: { ...initPos }, initPos, modelScale: 0.62, level: 30, life: 9000, lifeMax: 10_000,
      angerMax: 100, anger: 50, direction: BattleUtils.getDirectionByID(campPosType),
    });
  });
}

let scene: BattleScene | undefined;
let root: Node | undefined;
let ids = 0;

/** Shows a battlefield instead of all screens. Its time only advances by `advance`. */
export async function openStage(until: (holds: () => unknown) => Promise<unknown>): Promise<void> {
  Stage.Ins.report = (error) => console.error(error);
  await until(() => SkillBTDataLoader.Ins.isLoaded);
  const prefab = await makePrefab({
    BehaviorTree: {}, BattleScene: {},
    BattleBlackboard: { hudNode: { $: "hud" } },
    children: { hud: { use: "battle/prefabs/battle_hud" } },
  });
  root = prefab.instantiate("stage");
  const layer = UIMgr.Ins.getLayer(UILayerType.Tooltip);
  for (const other of layer.parent!.children) other.active = other === layer;
  layer.addChild(root);
  scene = root.getComponent(BattleScene)!;
  advance(0);
}

/** Makes a hero use a skill, which hurts enemies and heals friends. */
export function castSkill(skillId: number, place: number, enemies: number[], friends: number[]): void {
  const entities = List.of([...team(1, HEROES), ...(place === TRAINER ? [trainer()] : []), ...team(2, ENEMIES)]);
  root!.getComponent(BehaviorTree)!.clear();
  const data = Object.assign(new BattleData(), { uuid: `s${++ids}`, bgPath: "shuzhi/background/chapter_1", posConfigType: 1 });
  scene!.setData({} as BattleVo, data, new List(new BattleTeamData(), new BattleTeamData()), entities);
  const sourceId = 1100 + place;
  const skill = { resType: BattleResTypes.SkillAI, battleUUID: data.uuid };
  const result = (res: BattleRes): BattleResVo =>
    Object.assign(new BattleResVo({ sourceId, skillId, life: 9000, ...res }, ++ids), skill);
  scene!.playAction([
    result({ entityId: sourceId }),
    ...enemies.map((i) => result({ entityId: 2100 + i, effectId: 1, value: -1234 - i * 111, life: 7000 })),
    ...friends.map((i) => result({ entityId: 1100 + i, effectId: 2, value: 800, life: 9800 })),
  ]);
}

export const isOver = (): boolean => scene!.isDone;

const step = Stage.prototype.step;

/** Advances the scene. From then on it no longer runs by itself. */
export function advance(seconds: number): void {
  Stage.prototype.step = function () {
    step.call(this, 0);
  };
  for (let left = seconds; left > 1e-6; left -= 1 / 60) step.call(Stage.Ins, 1 / 60);
}

/** Makes the scene run by itself again. */
export const goOn = (): void => void (Stage.prototype.step = step);

/** Plays to the end, pausing while models load. */
export async function rehearse(until: (holds: () => unknown) => Promise<unknown>): Promise<void> {
  for (let left = 60; left > 0 && !isOver(); left--) {
    advance(0.1);
    await until(() => root!.getComponentsInChildren(GameSpine).every(({ source, isLoaded }) => !source || isLoaded));
  }
}
