import { expect, test, vi } from "vitest";
import { SkillBaseLO, SkillEffectLO } from "@/config/battle";
import { HeroLO } from "@/config/hero";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { LogMgr } from "@/extension/log/LogMgr";
import { BattleAI } from "@/module/battle/ai/BattleAI";
import { BattleAIUtils } from "@/module/battle/ai/BattleAIUtils";
import {
  EAttrType_Battle_Enum as Attr, EBattleType_Battle_Enum as Type, ESkillType_Battle_Enum as SkillType, ETargetType_Battle_Enum as Target,
} from "@/proxy/proto/BattleProto";
import {
  BattleAIMode, BattleCampPosType as Camp, BattleEntityType as Kind, BattlePosConfigType as Layout,
} from "@/rules/battle/BattleClientDef";
import type { IBattleAgency } from "@/rules/battle/IBattleAgency";
import { fillTable } from "../../support/tables";

const make = (kind: Kind, code: number, entityId: number, attr: Partial<Record<Attr, number>> = {}) => {
  const all = new Dictionary<Attr, number>();
  for (const [type, value] of Object.entries(attr)) all.add(Number(type), value);
  return BattleAIUtils.createEntity(Type.EBattleTypeHangUpSystem, Layout.Hangup, Camp.Left, code, 7, entityId, kind, all);
};

test("entities that the client makes stand ready, heroes only if they exist", () => {
  vi.spyOn(LogMgr, "logWarning").mockImplementation(() => {});
  fillTable(HeroLO, [{ code: 5, race: 3, maxEnergy: 120 }]);
  const torch = { life: 100, lifeMax: 100, anger: 50, angerMax: 100, pos: { x: -230, y: 150 }, isFake: true };
  expect(make(Kind.TORCH, 0, 1197)).toMatchObject(torch);
  expect(make(Kind.HERO, 5, 1101, { [Attr.Life]: 30 })).toMatchObject({ life: 30, angerMax: 120, heroRace: 3, camp: 1 });
  expect(make(Kind.HERO, 6, 1101)).toBeUndefined();
});

test("a burning torch fires at its own pace, whatever the frames", () => {
  const ai = new BattleAI();
  ai.autoAttack(true);
  ai.setTorchInterval(0.1);
  ai.init({ battleEnd() {} } as unknown as IBattleAgency, BattleAIMode.ONLY_TORCH, "a", 1);
  const fire = vi.spyOn(ai.world!.torch, "attack");
  ai.update(1);
  expect(fire).not.toHaveBeenCalled();
  ai.play();
  for (let i = 0; i < 60; i++) ai.update(1 / 60 + 1e-9);
  expect(fire).toHaveBeenCalledTimes(10);
  ai.update(0.5);
  expect(fire).toHaveBeenCalledTimes(15);
});

test("where the server decides, the torch fires at those who still stand", () => {
  vi.spyOn(LogMgr, "logWarning").mockImplementation(() => {});
  fillTable(HeroLO, [{ code: 5 }]);
  fillTable(SkillBaseLO, [{ id: 1000, action: 1, skillEffect: [10] }]);
  fillTable(SkillEffectLO, [{ id: 10, type: SkillType.Damage, targetType: Target.Enemy, hurtTarget: 0, hurtTargetNum: 1 }]);
  const [torch, first, second] = [1197, 2101, 2102].map((id) => make(id === 1197 ? Kind.TORCH : Kind.HERO, 5, id)!);
  torch!.skillLst = [1000];
  const pushBattleCmdRes = vi.fn<IBattleAgency["pushBattleCmdRes"]>();
  const ai = new BattleAI();
  for (const one of [torch!, first!, second!]) ai.addEntity(one);
  ai.init({ pushBattleCmdRes } as unknown as IBattleAgency, BattleAIMode.ONLY_TORCH, "a", 1);
  ai.play();
  const tap = () => {
    ai.update(1);
    ai.attack({ x: 0, y: 0, z: 0 });
    ai.update(0);
  };
  tap();
  first!.isDead = true;
  tap();
  expect(pushBattleCmdRes.mock.calls.map(([{ entityId }]) => entityId)).toEqual([2101, 2102]);
});
