import { beforeEach, expect, test } from "vitest";
import { SkillBaseLO, SkillEffectLO } from "@/config/battle";
import { HangUpTurretLO } from "@/config/hangup";
import { ConstLO } from "@/config/preload";
import { Node } from "@/engine/Node";
import { Stage } from "@/engine/Stage";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { List } from "@/extension/basecore/List";
import { BattleAIUtils } from "@/module/battle/ai/BattleAIUtils";
import "@/module/battle/BattleFrame";
import { BattleMgr } from "@/module/battle/BattleMgr";
import { BattleModule } from "@/module/battle/BattleModule";
import { BattleUserCmdMgr } from "@/module/battle/BattleUserCmdMgr";
import { BattleModuleConfig } from "@/module/battle/vos/BattleModuleConfig";
import type { SBattleEntity_BattleDef_S2C } from "@/proxy/proto/BattleDefProto";
import {
  BattleNumberSource_Battle_Enum as Source, EAttrType_Battle_Enum as Attr, EBattleResult_Battle_Enum as Result,
  EBattleType_Battle_Enum as BattleType, EHurtTargetType_Battle_Enum as HurtTarget, ESkillType_Battle_Enum as SkillType,
  ETargetType_Battle_Enum as Target,
} from "@/proxy/proto/BattleProto";
import {
  AI_TORCH_ENTITY_ID, AI_TORCH_ENTITY_SKILL_ID, BattleAIMode, BattleCampPosType, BattleEntityType, BattlePosConfigType, BattleUserCmdType,
} from "@/rules/battle/BattleClientDef";
import { fillTable } from "../../support/tables";

const TYPE = BattleType.EBattleTypeHangUpSystem;
const SKILL = AI_TORCH_ENTITY_SKILL_ID;
const ended: [result: Result, lives: Record<number, number>][] = [];

beforeEach(() => {
  ended.length = 0;
  const root = new Node("battles");
  Stage.Ins.run(root);
  BattleMgr.Ins.init(root);
  BattleModule.Ins.isSceneless = true;
  fillTable(ConstLO, [{ name: "DefaultAvatar", constValue: '["head"]', valueType: 1 }]);
  fillTable(SkillBaseLO, [{ id: SKILL, action: 1, angerCost: 0, skillEffect: [1] }]);
  fillTable(SkillEffectLO, [{
    id: 1, type: SkillType.Damage, targetType: Target.Enemy, hurtTarget: HurtTarget.Front, hurtTargetNum: 1, numericalSource: Source.AtkP,
    coefficient: 1000,
  }]);
  fillTable(HangUpTurretLO, [{ id: 1, speed: 150, frequence: 12, skill: SKILL }]);
  const config = new BattleModuleConfig();
  config.openView = () => {
    const runtime = BattleMgr.Ins.getRuntime(TYPE);
    runtime.setLayer(root, false);
    runtime.startLoadResource(() => runtime.start());
  };
  config.openResultView = (uuid) => {
    const { result, entityLifeResult } = BattleModule.Ins.getBattleByUUID(uuid)!;
    ended.push([result, Object.fromEntries(entityLifeResult)]);
  };
  BattleModule.Ins.setConfig(TYPE, config);
});

const fighter = (entityId: number, atk: number): SBattleEntity_BattleDef_S2C => ({
  entityId, level: 1, life: 1000, lifeMax: 1000, skillIds: new List(SKILL), attr: hundredths({ [Attr.Atk]: atk, [Attr.Crit]: 0 }),
});
function hundredths(attr: Record<number, number>): Dictionary<number, number> {
  const sent = new Dictionary<number, number>();
  for (const [type, value] of Object.entries(attr)) sent.add(Number(type), value * 100);
  return sent;
}

function receive(aiMode: BattleAIMode, teams: number[][], result?: Result): void {
  const sides = teams.map((attacks, side) => ({
    camp: side + 1,
    entities: List.of(attacks.map((attack, i) => fighter((side + 1) * 1000 + 101 + i, attack))),
  }));
  BattleModule.Ins.receiveBattle({ info: { uuid: "a" }, battleType: TYPE, isValid: true, maxRound: 20, teams: List.of(sides), result });
  const battle = BattleModule.Ins.getBattleByUUID("a")!;
  battle.aiMode = aiMode;
  const attr = new Dictionary<Attr, number>();
  attr.add(Attr.Atk, 400);
  attr.add(Attr.Crit, 0);
  const { createEntity } = BattleAIUtils;
  const { Hangup } = BattlePosConfigType;
  const torch = createEntity(TYPE, Hangup, BattleCampPosType.Left, 0, 1, AI_TORCH_ENTITY_ID, BattleEntityType.TORCH, attr)!;
  torch.skillLst = [SKILL];
  battle.aiEntitys.add(torch);
  BattleMgr.Ins.startBattle(TYPE);
}

test("what the client decides is decided at once, and told with the lives that are left", () => {
  receive(BattleAIMode.NORMAL, [[600], [300]]);
  Stage.Ins.step(0.1);
  expect(ended).toEqual([[Result.EBattleResultWin, { 1101: 700, 2101: 0, [AI_TORCH_ENTITY_ID]: 100 }]]);
  expect(BattleModule.Ins.getBattleByUUID("a")).toBeUndefined();
});

test("the server's battle ends as the server says, whatever the torch does", () => {
  receive(BattleAIMode.ONLY_TORCH, [[600], [300]], Result.EBattleResultLose);
  Stage.Ins.step(0.1);
  expect(ended).toEqual([[Result.EBattleResultLose, {}]]);
});

test("alone the torch wins by taps, no faster than it can fire", () => {
  receive(BattleAIMode.GUIDE, [[], [300]]);
  const tap = (): void => BattleUserCmdMgr.Ins.push(TYPE, { type: BattleUserCmdType.TORCH_ATTACK, args: { pos: { x: 0, y: 0, z: 0 } } });
  for (const [seconds, over] of [[0.2, 0], [0.05, 0], [0.2, 0], [0.2, 1]] as const) {
    Stage.Ins.step(seconds);
    tap();
    tap();
    for (let i = 0; i < 3; i++) Stage.Ins.step(0.001);
    expect(ended).toHaveLength(over);
  }
  expect(ended[0]![0]).toBe(Result.EBattleResultWin);
});

test("a torch that is fed during a fight fires by itself at once", () => {
  receive(BattleAIMode.GUIDE, [[], [300]]);
  Stage.Ins.step(0.1);
  const args = { entityID: AI_TORCH_ENTITY_ID, attack: 400, code: 1, emoji: 0 };
  BattleUserCmdMgr.Ins.push(TYPE, { type: BattleUserCmdType.TORCH_ATTACK_CHANGED, args });
  for (let i = 0; i < 5; i++) Stage.Ins.step(0.1);
  expect(ended).toHaveLength(1);
});
