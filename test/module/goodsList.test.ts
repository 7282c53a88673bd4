import { beforeEach, expect, test } from "vitest";
import { AgentConfig } from "@/core/agent/AgentConfig";
import { HostType } from "@/core/agent/AgentEventType";
import "@/core/agent/AgentMgr";
import { LogMgr } from "@/extension/log/LogMgr";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { ActivityModule, ActivityModuleEventType, activityPorts } from "@/module/activity/ActivityModule";
import "@/module/recharge/activityGoods";
import { RechargeMgr } from "@/module/recharge/RechargeMgr";
import { RechargeModule } from "@/module/recharge/RechargeMoudle";
import { http } from "@/platform/http";

const ALL = '[{"id":7,"price":648},{"id":8,"price":6}]';
const PARTIAL = '[{"id":7,"price":648}]';
/** Answers the requests for the list, the earliest first. */
let requests: ((text: string) => void)[];
beforeEach(() => {
  requests = [];
  LogMgr.sink = () => {};
  AgentConfig.Ins.allHost.set(HostType.Recharge, "https://pay.example");
  http.use(() => new Promise((done) => requests.push((text) => done({ status: 200, text }))));
  RechargeMgr.Ins.getGoodList();
});

async function answer(text: string, request = requests.length - 1): Promise<void> {
  requests[request]!(text);
  await new Promise((done) => setTimeout(done));
}

const price = (goods: number): string => activityPorts.price(goods);

/** Opens a page that offers goods. */
const showGoods = (goods: number): void => {
  price(goods);
  ActivityModule.Ins.addListener(ActivityModuleEventType.ROWS_UPDATE, () => void price(goods));
};

test.each(["", "[]"])("the answer %j takes no goods away, and a list is asked for again", async (text) => {
  await answer(ALL);
  RechargeMgr.Ins.getGoodList();
  await answer(text);
  expect(RechargeModule.Ins.goodList.map(({ id }) => id)).toEqual([7, 8]);
  TimeMgr.Ins.onUpdate(10);
  expect(requests).toHaveLength(3);
});

test("goods that an event offers and the list lacks are soon asked for, and once at a time", async () => {
  showGoods(8);
  await answer(PARTIAL);
  for (let i = 0; i < 10; i++) TimeMgr.Ins.onUpdate(1);
  expect(requests).toHaveLength(2);
  await answer(ALL);
  TimeMgr.Ins.onUpdate(3600);
  expect(price(8)).toContain("6");
  expect(requests).toHaveLength(2);
});

test("goods that are never listed are asked for less and less often", async () => {
  showGoods(8);
  const pass = async (minutes: number): Promise<number> => {
    const before = requests.length;
    for (let second = 0; second < 60 * minutes; second++) {
      await answer(PARTIAL);
      TimeMgr.Ins.onUpdate(1);
    }
    return requests.length - before;
  };
  expect(await pass(10)).toBeLessThan(12);
  expect(await pass(10)).toBeLessThan(4);
});

test("a list that comes after a newer one is ignored", async () => {
  RechargeMgr.Ins.getGoodList();
  await answer('[{"id":7,"buy_num":1}]', 1);
  await answer('[{"id":7,"buy_num":0}]', 0);
  expect(RechargeModule.Ins.getGoodInfo(7)!.buy_num).toBe(1);
});
