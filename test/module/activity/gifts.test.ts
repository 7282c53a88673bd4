import { expect, test, vi } from "vitest";
import { AvatarLO, HeroDermaLO } from "@/config/hero";
import { ItemLO } from "@/config/item";
import { COLOR_CONFIG } from "@/core/constant/ClientEnum";
import { UIMgr } from "@/core/manager/UIMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { Outcome } from "@/extension/socket/SentRequest";
import { ActivityModule } from "@/module/activity/ActivityModule";
import type { ListPage } from "@/module/activity/base/ActListPage";
import { ActView7006 } from "@/module/activity/gifts/ActView41";
import { ActView6 } from "@/module/activity/gifts/ActView6";
import { RechargeModule } from "@/module/recharge/RechargeMoudle";
import { UnlockType_Common_Enum as UnlockType } from "@/proxy/proto/CommonProto";
import { type gifts, isOwned, type SentGift, uniques } from "@/rules/activity/gifts";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { createOrder, deliver } from "../../../server/payment/orders";
import { changeHoldings } from "../../../server/Player";
import { settle } from "../../../server/settle";
import { until } from "../../support/client";
import { closeReward, hasRedDot, startGame, waitAndTap } from "../../support/game";

const DAILY = 6;
const [FREE, BY_AD, FOR_MONEY] = [1, 2, 4];
const [GOODS, AD_FREE_CARD] = [1000604, 1209201];
const times = (id: number): number => ActivityModule.Ins.getData(DAILY).giftL.find(({ code }: { code: number }) => code === id)?.times ?? 0;
const game = startGame("demo", () => ActivityModule.Ins.getData(DAILY) && RechargeModule.Ins.getGoodInfo(GOODS));

test("packs can be had as often as they say: free ones, those for an advertisement, and those for money once it has come", async () => {
  const { demo, server: { world } } = game;
  deliver(world, createOrder(world, demo, AD_FREE_CARD));
  await until(() => ActivityModule.Ins.hasADCard());
  const watch = vi.spyOn(SDKMgr.Ins, "watchAd");
  ActivityModule.Ins.openViewByCode(DAILY);
  for (const [button, id, count] of [["领 取", FREE, 1], ["观 看", BY_AD, 1]] as const) {
    await waitAndTap(button);
    await until(() => times(id) === count && UIMgr.Ins.isOpenAndShowed("CommonRewardView"));
    UIMgr.Ins.close("CommonRewardView", true);
    // Only what is free has lit it.
    await until(() => !hasRedDot(DAILY));
  }
  expect(watch).toHaveBeenCalledTimes(1);
  for (const code of [FREE, BY_AD, FOR_MONEY]) {
    const asked = ActivityModule.Ins.getCommonReward({ code: DAILY, jsonArgs: JSON.stringify({ code }) });
    await until(() => asked.outcome !== undefined);
    expect([code, asked.outcome]).toEqual([code, Outcome.Refused]);
  }
  const orders = [1, 2, 3].map(() => createOrder(world, demo, GOODS));
  for (const one of orders) deliver(world, one);
  await until(() => times(FOR_MONEY) === 3);
  expect(() => createOrder(world, demo, GOODS)).toThrow("refused");
});

test("a list tells what is on offer for this player, the special and the cheap first", () => {
  const listed = (View: new () => ListPage<typeof gifts>, code: number, config: SentGift[], had = 0): unknown[] => {
    const { Ins } = ActivityModule;
    Ins.updateInfo({ ...Ins.getInfo(code)!, config: JSON.stringify(config) });
    Ins.setData(code, { giftL: [{ code: 1, times: had }] });
    const page = Object.assign(new View(), { code });
    return page.getDataList().map(({ id, key, max }) => [id, key, max]);
  };
  const pack = (id: number, goods: number, limit = 1, needs: SentGift[6] = null, ...look: unknown[]): SentGift => [
    id, goods, [[1, 1, 1]], limit, 0, "", needs, ...look,
  ];
  expect(listed(ActView6, DAILY, [pack(1, 1000606, 101), pack(2, GOODS), pack(3, 0), pack(4, 1000606, 1, null, 2)], 100)).toEqual([
    [4, 0, 1], [3, 0, 1], [2, 0, 1], [1, 1, 2],
  ]);
  const elsewhere = [["elsewhere"], []].map((agents, i) => pack(i + 2, 0, 1, null, 0, "", agents));
  expect(listed(ActView6, DAILY, [pack(1, 0, 1, [UnlockType.HangUpSection, 999]), ...elsewhere])).toEqual([]);
  expect(hasRedDot(DAILY)).toBe(false);
  // Some lists show the same packs to everybody.
  const special = pack(2, GOODS, 998, [UnlockType.HangUpSection, 999], 2, "", []);
  expect(listed(ActView7006, 7006, [pack(1, GOODS, 999), special])).toEqual([[1, undefined, 0], [2, 0, 998]]);
});

test("who has a hero of the kind, a skin or what stands for it can't buy another", async () => {
  const { demo, server: { world } } = game;
  const [NEW_HERO, OWN_HERO, DRESS, DRESS_ITEM, DRESS_SKIN] = [5500601, 5500602, 5700601, 54700601, 1111];
  expect(() => createOrder(world, demo, OWN_HERO)).toThrow("refused");
  for (const goods of [NEW_HERO, DRESS]) {
    deliver(world, createOrder(world, demo, goods));
    expect(() => createOrder(world, demo, goods)).toThrow("refused");
  }
  const seen = (code: number): Status[] => ActivityModule.Ins.contextOf(code)!.rows.map(({ status }) => status);
  await until(() => seen(45006)[0] === Status.HASBUY && seen(47006)[0] === Status.HASBUY);
  settle(demo, [[3, DRESS_ITEM, 1]], []);
  demo.records.Activity = {};
  createOrder(world, demo, DRESS);
  changeHoldings(demo, { heroSkins: [{ uuid: "dress", code: DRESS_SKIN }] });
  expect(() => createOrder(world, demo, DRESS)).toThrow("refused");
});

test("a skin from elsewhere still names its price, but can't be bought", async () => {
  const [SKINS, FIRST] = [46006, 5600601];
  const { demo, server: { world } } = game;
  deliver(world, createOrder(world, demo, FIRST));
  await closeReward();
  ActivityModule.Ins.setData(SKINS, { giftL: [] });
  ActivityModule.Ins.openViewByCode(SKINS);
  await waitAndTap("68元");
  expect(game.notices).toEqual(["已获得"]);
  // What comes with it shows in a bubble.
  await waitAndTap("btn_rewards", "奖励详情");
});

test("a hero from elsewhere can't be bought, and its picture leads to its details", async () => {
  ActivityModule.Ins.openViewByCode(45006);
  await waitAndTap("已购买");
  expect(game.notices).toEqual(["已购买"]);
  await waitAndTap("model");
  await until(() => UIMgr.Ins.isOpen("HandBookHeroDetailView"));
});

test("an avatar, whose effect is a picture's name, stands for no skin", () => {
  const AVATAR = 30000193;
  expect(ItemLO.get(AVATAR)!.effect).toBe("head_2004");
  expect(isOwned(ActivityModule.Ins.contextOf(45006)!, [3, AVATAR, 1])).toBe(false);
});

test("the card of a skin names the quality that its details do", () => {
  const cards = ActivityModule.Ins.configOf(46006, uniques)!.map(({ look: [skin, , quality] }) => [skin, quality] as [number, string]);
  const skins = cards.filter(([skin]) => HeroDermaLO.get(skin));
  expect(skins).toEqual(skins.map(([skin]) => [skin, COLOR_CONFIG[AvatarLO.get(skin)!.dermaColor]!.qualityName]));
});
