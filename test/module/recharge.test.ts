import { afterEach, beforeEach, expect, test } from "vitest";
import { agentPorts } from "@/core/agent/AgentMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import type { SdkCallback, SdkRecord } from "@/core/utils/sdks/BaseSDK";
import type { Asked } from "@/extension/socket/Asked";
import { Main } from "@/module/login/Main";
import { RechargeMgr } from "@/module/recharge/RechargeMgr";
import { RechargeModule } from "@/module/recharge/RechargeMoudle";
import { vipLevel } from "@/module/recharge/vipLevels";
import { WalletModule } from "@/module/wallet/WalletModule";
import { host, type PlatformSdk } from "@/platform/host";
import { PlayerInfoProxy } from "@/proxy/proxy/PlayerInfoProxy";
import { type GameServer, startServer } from "../../server";
import { deliver } from "../../server/orders";
import { until, useServer } from "../support/client";
import { enterGame } from "../support/screens";

let server: GameServer;
/** Payments that the platform has been asked for. */
let asked: { order: SdkRecord; answer: SdkCallback }[];
beforeEach(async () => {
  server = await startServer();
  asked = [];
  const platform: Partial<PlatformSdk> = {
    init: (_options, done) => done({ code: 1 }),
    purchase: (order, answer) => void asked.push({ order, answer }),
    cmd() {},
    gameReport() {},
  };
  useServer(server);
  host.use({ ...host.now, platformSdk: platform as PlatformSdk });
  agentPorts.addAccountRecord("demo");
  Main.boot();
  await enterGame(until);
  await until(() => RechargeModule.Ins.goodList.length);
});
afterEach(() => server.close());

const buy = async (id: number): Promise<(typeof asked)[number]> => {
  const before = asked.length;
  server.world.skip(3);
  await until(() => {
    if (!RechargeModule.Ins.purchaseInfo) RechargeMgr.Ins.purchase(RechargeModule.Ins.getGoodInfo(id)!);
    return asked.length > before;
  });
  return asked.at(-1)!;
};

test("after a cancelled payment the next one works, and each order is delivered once", async () => {
  const diamonds = WalletModule.Ins.getCurrency(1);
  const first = await buy(7);
  first.answer({ result: "cancel" });
  expect(RechargeModule.Ins.purchaseInfo).toBeUndefined();

  const { order, answer } = await buy(7);
  // What comes late is about the order before.
  first.answer({ result: "cancel" });
  expect(RechargeModule.Ins.purchaseInfo?.orderID).toBe(order.orderID);
  expect([deliver(server.world, order.orderID), deliver(server.world, order.orderID)]).toEqual([true, false]);
  answer({ result: "success" });
  await until(() => RechargeModule.Ins.getGoodInfo("7")?.buy_num === 1);
  await until(() => UIMgr.Ins.isOpenAndShowed("CommonRewardView"));
  UIMgr.Ins.close("CommonRewardView", true);
  // The first of its kind counts double.
  expect(WalletModule.Ins.getCurrency(1)).toBe(diamonds + 2 * 3280);
  expect(RechargeModule.Ins.purchaseInfo).toBeUndefined();
});

test("what is paid raises the VIP level, whose gift can be had once", async () => {
  for (const id of [8, 8]) {
    const { order, answer } = await buy(id);
    deliver(server.world, order.orderID);
    answer({ result: "success" });
  }
  await until(() => vipLevel() === 7);
  const diamonds = WalletModule.Ins.getCurrency(1);
  const claim = (level: number): Asked => PlayerInfoProxy.Ins.GetVipLevelGiftRequest({ vipLevel: level });
  for (const level of [8, 7, 7]) await new Promise<void>((done) => claim(level).ended(() => done()));
  await until(() => RechargeModule.Ins.getRechargeInfo().record.gifts?.includes(7));
  expect(diamonds - WalletModule.Ins.getCurrency(1)).toBe(800);
});
