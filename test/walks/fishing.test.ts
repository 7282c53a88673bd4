import { expect, test, vi } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { FishTankModule } from "@/module/fish_tank/FishTankModule";
import { FishingModule } from "@/module/fishing/FishingModule";
import type { FishingBaitDetailView } from "@/module/fishing/view/FishingBaitView";
import { HeroModule } from "@/module/hero/HeroModule";
import { WalletModule } from "@/module/wallet/WalletModule";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { fishingRecord } from "../../server/fishing/fisher";
import { settle } from "../../server/settle";
import { until } from "../support/client";
import { closeReward, startGame, waitAndTap } from "../support/game";

const [CARP, GIANT, GOLDEN] = [101, 105, 106];
const SAUSAGE = 37000002;
const UNHELD = 37000099;
const isReady = () => FishingModule.Ins.fishingInfo && FishTankModule.Ins.getAllFishTankClientInfo().length;
const game = startGame("demo", isReady, ({ world: { demo } }) => {
  fishingRecord(demo).handBooks = [11];
  settle(demo, [[Entity.EEntityTypeItem, SAUSAGE, demo.holdings.items[SAUSAGE]!]]);
});

const fishing = () => FishingModule.Ins;
const shells = (): number => WalletModule.Ins.getCurrency(Currency.EPropertyTypeFishGold);
const caught = (code: number): number => fishing().boxFish.filter((fish) => fish.code === code).length;

/** A cast whose fish is sure, up to where it hangs on the hook. */
async function cast(code: number): Promise<void> {
  game.server.world.skipTime(20);
  fishingRecord(game.demo).next = code;
  await waitAndTap("btn_fishing");
  await until(() => fishing().fishingRes);
  await until(() => !fishing().waitingFishing);
}

test("the hundredth cast brings a legend, sells another fish and opens automatic fishing, which sells what is plain", async () => {
  await waitAndTap("钓鱼", "btn_host");
  expect(fishing().hostFishing).toBe(false);
  await cast(GOLDEN);
  await waitAndTap("收 下");
  expect(caught(GOLDEN)).toBe(1);
  await cast(GIANT);
  const [before, giants] = [shells(), caught(GIANT)];
  await waitAndTap("出 售", "确 认");
  await until(() => shells() > before);
  expect(caught(GIANT)).toBe(giants - 1);

  await waitAndTap("btn_host", "普通及以上", "稀有及以上");
  const plain = caught(CARP);
  const rich = shells();
  game.server.world.skipTime(20);
  fishingRecord(game.demo).next = CARP;
  await waitAndTap("开 始");
  await until(() => shells() > rich);
  expect([caught(CARP), fishing().hostFishing]).toEqual([plain, true]);
  // It rests while nobody looks on.
  await waitAndTap("btn_close");
  const casts = fishingRecord(game.demo).times;
  game.server.world.skipTime(20);
  await until(() => !fishing().waitingFishing);
  expect(fishingRecord(game.demo).times - casts).toBeLessThan(2);
});

test("a fish makes the hero stronger in whose tank it lives, and isn't for sale until it is out again", async () => {
  const [heroUuid = ""] = HeroModule.Ins.uuidListOnPos;
  const power = () => HeroModule.Ins.getHero(heroUuid)!.fightCap!;
  const before = power();
  const inside = () => FishTankModule.Ins.getFishByHeroUuid(heroUuid).length;
  const had = inside();
  await waitAndTap("装备", "培 养", "小型鱼", "放入", "选择");
  await until(() => inside() === had + 1 && power() > before);
  const [uuid = ""] = FishTankModule.Ins.getFishByHeroUuid(heroUuid).map((fish) => fish.uuid!);
  expect(fishing().boxFish.some((fish) => fish.uuid === uuid)).toBe(false);
  await waitAndTap("更换", "卸下");
  await until(() => inside() === had && power() === before);
});

test("a fisher buys power, goes to the next water and claims what is known of it; his dog's tank grows", async () => {
  const { power } = fishing();
  await waitAndTap("钓鱼", "btn_power", "btn_buy");
  await until(() => fishing().power > power);
  await waitAndTap("渔场", "月牙湖");
  await until(() => fishingRecord(game.demo).sceneId === 2);
  await waitAndTap("图鉴", "激活");
  await until(() => fishingRecord(game.demo).handBooks.length === 2);
  const [heroUuid = ""] = HeroModule.Ins.uuidListOnPos;
  const level = () => FishTankModule.Ins.getFishTankClientInfoByUuid(heroUuid)!.level!;
  const before = level();
  await waitAndTap("btn_close", "btn_close", "装备", "培 养", "升 级", "点击空白处关闭");
  expect(level()).toBe(before + 1);
});

test("who casts without bait chooses another one at once", async () => {
  fishing().bait = UNHELD;
  game.server.world.skipTime(20);
  await until(() => !fishing().waitingFishing);
  const told = vi.spyOn(PopMgr.Ins, "addMidMsg");
  const power = vi.spyOn(fishing(), "power", "get").mockReturnValue(0);
  await waitAndTap("钓鱼", "btn_fishing");
  await until(() => told.mock.calls.length);
  expect([told.mock.calls, UIMgr.Ins.isOpen("FishingBaitView")]).toEqual([[["体力不足"]], false]);
  power.mockRestore();
  await waitAndTap("btn_fishing", "使用");
  await until(() => !fishing().isBaitUsedUp(fishing().bait));
});

test("bait that runs out is bought from its details, which count it at once", async () => {
  const heading = (): string => UIMgr.Ins.getView<FishingBaitDetailView>("FishingBaitDetailView")!.ui.lb_name.string;
  await waitAndTap("钓鱼", "btn_bait", "香肠片");
  expect(heading()).toBe("香肠片 x0");
  await waitAndTap("使 用", "node_purchase", "兑 换");
  await closeReward();
  expect(heading()).toBe("香肠片 x1");
});
