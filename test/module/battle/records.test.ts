import { expect, test } from "vitest";
import { BattleCampPosType as Camp, BattlePosConfigType as Layout } from "@/rules/battle/BattleClientDef";
import { BattleUtils } from "@/module/battle/utils/BattleUtils";
import { BattleBaseResVo } from "@/module/battle/vos/BattleBaseResVo";
import { BattleResTypes, BattleResVo } from "@/module/battle/vos/BattleResVo";

test.each<[id: number, layout: Layout, side: Camp, x: number, y: number]>([
  [2103, Layout.Hangup, Camp.Right, 271, 64],
  [2103, Layout.Normal, Camp.Right, 250, 30],
  [2103, Layout.Normal, Camp.Left, -286, 30],
  [2104, Layout.HangupBoss, Camp.Right, 225, -128],
  [2110, Layout.Canyon, Camp.Right, 290, -320],
  [1198, Layout.Canyon, Camp.Left, -360, -50],
  [1197, Layout.Hangup, Camp.Left, -230, 150],
  [2199, Layout.Canyon, Camp.Right, 296, 250],
])("entity %i of layout %i stands on side %i at (%i, %i)", (id, layout, side, x, y) => {
  expect(BattleUtils.GetPosByID(id, layout, side)).toMatchObject({ x, y, z: 0 });
});

test("a copied result shares nothing with the one it was copied from", () => {
  const buff = { xId: 7, type: 6, value: 30 };
  const res = new BattleResVo({ entityId: 2101, sourceId: 1101, skillId: 5, value: -120, life: 80, buffAdd: [buff], buffRemove: [] });
  res.cmdVo = { touchPos: { x: 1, y: 2, z: 0 }, bulletEffect: "", hitEffect: "" };
  const copy = res.clone();
  expect(copy).toEqual(res);
  expect(copy.resType).toBe(BattleResTypes.Skill);
  copy.target.buffAdd!.pop();
  copy.cmdVo!.touchPos!.x = 9;
  copy.skill.skillId = 0;
  expect([res.target.buffAdd?.length, res.cmdVo.touchPos!.x, res.skill.skillId, res.target.buffRemove]).toEqual([1, 1, 5, undefined]);
  expect(String(res.target)).toBe("血量变化[值-120:状态0], buff增加：[7,6,30],   [血量：80怒气：0护盾：0]");
  expect(String(new BattleBaseResVo())).toBe("血量变化[值0:状态0],   [血量：0怒气：0护盾：0]");
});
