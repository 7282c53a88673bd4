import { beforeEach, expect, test, vi } from "vitest";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { TimerManager } from "@/core/manager/TimerManager";
import { newUnlockResult, type UnlockCondition, unlockPorts, UnlockMgr } from "@/core/manager/UnlockMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UnlockLO } from "@/config/system";
import { UnlockType_Common_Enum as UnlockType } from "@/proxy/proto/CommonProto";
import { fillTable } from "../support/tables";

const player = { level: 0, vipLevel: 0, guildLevel: 0, section: 0, roleSection: 0 };
const names = Object.keys(player) as (keyof typeof player)[];
let notices: unknown[];

beforeEach(() => {
  for (const name of names) vi.spyOn(unlockPorts, name).mockImplementation(() => player[name]);
  Object.assign(player, { level: 9, vipLevel: 3, guildLevel: 2, section: 20, roleSection: 1 });
  AgentMgr.Ins.loginGameR = { serverOpenDt: TimerManager.Ins.getServerTime() - 2 * 86400 };
  notices = [];
  PopMgr.Ins.show = (text) => void notices.push(text);
  fillTable(UnlockLO, [
    { id: 1, lockType: UnlockType.Level, condition: "10" },
    { id: 2, lockType: UnlockType.HangUpSection, condition: "[20]", desc: "打败黑店猫" },
    { id: 3, lockType: UnlockType.LevelAndGuildLevelAndServerOpenDay, condition: "[5,2,3]" },
    { id: 4, lockType: UnlockType.None, condition: "" },
  ]);
});

const open = (id: number, options?: { sectionId?: number }) => UnlockMgr.Ins.checkPass(id, false, options).allow;

test("a refused feature opens as soon as the player gets there, and only an asked-for refusal is shown", () => {
  expect(UnlockMgr.Ins.checkPass(1, true)).toMatchObject({ allow: false, ext: { tips: "等级达到10级开启" } });
  expect(notices).toEqual(["等级达到10级开启"]);
  player.level = 10;
  expect(UnlockMgr.Ins.checkPass(1, true)).toMatchObject({ allow: true, isCurLevelUnlock: true });
  expect(open(1)).toBe(true);
  expect(notices).toHaveLength(1);
});

test("another player's section is judged without a trace in the cache", () => {
  expect([open(2), open(2, { sectionId: 21 }), open(2)]).toEqual([false, true, false]);
  expect(UnlockMgr.Ins.checkPass(2).ext.tips).toBe("打败黑店猫");
  player.section = 21;
  expect([open(2), open(2, { sectionId: 20 }), open(2, { sectionId: undefined }), open(2)]).toEqual([true, false, false, true]);
});

test("an open feature stays open until its kind is cleared; a guild's go with the guild", () => {
  player.section = 21;
  player.level = 10;
  expect([open(1), open(2), open(3), open(4), open(5)]).toEqual([true, true, true, true, true]);
  Object.assign(player, { level: 1, section: 1, guildLevel: 0 });
  expect([open(1), open(2), open(3)]).toEqual([true, true, false]);
  UnlockMgr.Ins.clearCacheByType([UnlockType.HangUpSection]);
  expect([open(1), open(2)]).toEqual([true, false]);
});

test.each<[UnlockCondition, string | undefined]>([
  [[UnlockType.ServerOpenDay, 3], undefined],
  [[UnlockType.ServerOpenDay, 4], "开服第4天开启"],
  [[UnlockType.VipLevel, 4], "VIP达到4级开启"],
  [[UnlockType.LevelAndServerOpenDay, 10, 4], "等级达到10级，开服第4天开启"],
  [[UnlockType.ServerOpenDayAndRoleSectionLevel, 1, 2], "主角突破达到2阶开启"],
  [[UnlockType.LevelAndGuildLevelAndServerOpenDay, 9, 3, 1], "联盟等级达到3级开启"],
])("condition %j: %s", (condition, tips) => {
  const result = newUnlockResult();
  UnlockMgr.Ins.checkPassForInfo(condition, result);
  expect([result.allow, result.ext.tips]).toEqual([!tips, tips]);
});
