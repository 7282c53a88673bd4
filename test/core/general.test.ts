import { expect, test } from "vitest";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { Node } from "@/engine/Node";
import { List } from "@/extension/basecore/List";
import { EAttrType_Battle_Enum as AttrType } from "@/proxy/proto/BattleProto";

test.each([
  [AttrType.Atk, 12399, 2, "123"],
  [AttrType.Life, 99, 2, "0"],
  [AttrType.Atk + 1000, 12399, 2, "123"],
  [AttrType.CritHurt, 1234, 2, "12.34%"],
  [AttrType.CritHurt, 999, 0, "9%"],
  [AttrType.CritHurt, 435, 2, "4.35%"],
  [AttrType.ParryCoff, -5, 2, "0%"],
])("attribute %d stored as %d with %d decimals reads %s", (type, value, decimals, text) => {
  expect(GeneralConfig.getAttrValueStr(type, value, decimals)).toBe(text);
});

test("an attribute that nobody knows is white and has no name", () => {
  const { getAttrColor, getAttrName, getMagicalAttrIcon, isWholeAttrType } = GeneralConfig;
  expect([getAttrColor(999), getAttrName(999), getMagicalAttrIcon(999)]).toEqual([0xffffff, "", "key error"]);
  expect([getAttrName(AttrType.Speed), isWholeAttrType(1000), isWholeAttrType(1001)]).toEqual(["速度", false, true]);
});

test.each([
  [0, "xingxing", 0],
  [5, "xingxing", 5],
  [6, "xxzi", 1],
  [40, "dxxhong", 5],
  [41, "xingxing", 1],
])("star level %d is drawn as %s, %d of them", (level, name, num) => {
  const src = `resources/new_ui/common/star/common_img_${name}`;
  expect([GeneralConfig.getHeroStarInfo(level), GeneralConfig.getHeroStarInfo(level, true)]).toEqual([
    { src, num },
    { src: `${src}_01`, num },
  ]);
});

test("rewards are added up without touching the tables' lists", () => {
  const first = [[3, 1001, 5], [1, 2, 100]] as const;
  const second = [[1, 2, 50], [3, 7, 1]] as const;
  expect(GeneralConfig.rewardsAdd(first, second)).toEqual([[3, 1001, 5], [1, 2, 150], [3, 7, 1]]);
  expect(first[1][2]).toBe(100);
  expect(GeneralConfig.convertRewardListToList(second)).toEqual(new List({ type: 1, code: 2, num: 50 }, { type: 3, code: 7, num: 1 }));
  expect(GeneralConfig.convertRewardList(null)).toEqual([]);
});

test("a player's number tells their first server", () => {
  expect([GeneralConfig.getOriginServerIdByPlayerId(1200345), GeneralConfig.getOriginServerIdByPlayerId("1200345")]).toEqual([12, -1]);
});

test("a bubble stands above the slot, below it under the top edge, and never outside", () => {
  const root = new Node();
  root.setSize(720, 1280);
  const bubble = new Node();
  bubble.setSize(300, 200);
  root.addChild(bubble);
  const place = (x: number, y: number) => {
    GeneralConfig.setItemDetailViewPos({ x, y, width: 100, height: 100 }, bubble, root);
    return [bubble.x, bubble.y];
  };
  expect([place(-50, 0), place(-50, 500), place(-360, 0)]).toEqual([[0, 210], [0, 390], [-200, 210]]);
});
