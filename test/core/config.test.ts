import { expect, test } from "vitest";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { PublicBuyCostLO } from "@/config/item";
import { ConstLO } from "@/config/preload";
import { ConstTestLO } from "@/config/system";
import { fillTable } from "../support/tables";

test("a constant is a number or a text; test values count only while the console is open", () => {
  fillTable(ConstLO, [
    { name: "Max", valueType: 0, constValue: "12.5" },
    { name: "None", valueType: 0, constValue: "" },
    { name: "List", valueType: 1, constValue: "[1]" },
    { name: "Steps", valueType: 1, constValue: "[1, 2]" },
  ]);
  fillTable(ConstTestLO, [
    { name: "Max", valueType: 0, constValue: "99" },
    { name: "Steps", valueType: 1, constValue: "[3]" },
  ]);
  expect(["Max", "None", "List"].map((name) => ConfigMgr.getConstValue(name))).toEqual([12.5, 0, "[1]"]);
  expect(ConfigMgr.getConstJson("Steps")).toEqual([1, 2]);
  expect(() => ConfigMgr.getConstValue("Other")).toThrow("Other");
  SDKMgr.Ins.getPerformConfig = () => 1 as never;
  expect(["Max", "None", "List"].map((name) => ConfigMgr.getConstValue(name))).toEqual([99, 0, "[1]"]);
  expect(ConfigMgr.getConstJson("Steps")).toEqual([3]);
});

test("a purchase costs what its row says, and past the feature's last row what that one says", () => {
  fillTable(PublicBuyCostLO, [
    { type: 7, num: 1 },
    { type: 8, num: 1 },
    { type: 7, num: 2 },
  ]);
  const num = (id: number, bought?: number) => ConfigMgr.publicBuyCostConfig(id, bought)?.num;
  expect([num(7), num(7, 1), num(7, 5), num(9), num(0)]).toEqual([1, 2, 2, undefined, undefined]);
});
