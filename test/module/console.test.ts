import { expect, test } from "vitest";
import { MagicalLO } from "@/config/equip";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { GameMgr } from "@/core/manager/GameMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { EditBox } from "@/engine/components/EditBox";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { BagModule } from "@/module/bag/BagModule";
import { EndlessTowerModule } from "@/module/endlessTower/EndlessTowerModule";
import { GMCustomCommand } from "@/module/gm/command";
import { GMCommand } from "@/module/gm/GMCommand";
import type { GMView } from "@/module/gm/GMView";
import { addRewards } from "@/module/gm/orders";
import { HangUpModule } from "@/module/hangup/HangUpModule";
import { HeroModule } from "@/module/hero/HeroModule";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { QualifyingModule } from "@/module/qualifying/QualifyingModule";
import { shopDay } from "@/module/shop/ShopConfig";
import { TestProxy } from "@/proxy/proxy/TestProxy";
import { DAY, startOfServerDay } from "@/rules/serverZone";
import { enableDeveloperOrders } from "../../server/developerOrders";
import { mailbox } from "../../server/mails";
import { onScreen, until } from "../support/client";
import { startGame, triggerOn, waitAndTap } from "../support/game";
import { tryTap } from "../support/walk";

const game = startGame(undefined, undefined, enableDeveloperOrders);

/** Finds a command in the open console, types its parameters and runs it. */
async function enter(name: string, ...texts: string[]): Promise<void> {
  const { search, list } = UIMgr.Ins.getView<GMView>("GMView")!.ui;
  search.enter(name);
  let line: GMCommand | null | undefined;
  await until(() => (line = list.getItemByIndex(0)?.getComponent(GMCommand))?.data?.name === name);
  await until(() => line!.node.getComponentsInChildren(EditBox).length >= texts.length);
  texts.forEach((text, i) => line!.node.getComponentsInChildren(EditBox)[i]!.enter(text));
  // What came of the command before is shown over the console.
  await until(() => {
    for (const shown of ["CommonRewardView", "HeroGetView"]) UIMgr.Ins.close(shown, true);
    return tryTap("btn_ok");
  });
}

test("a newcomer jumps to a stage, calls a team, takes items and goes to the next day", async () => {
  await waitAndTap("btn_gm");
  await enter("HangUpSkipLayer", "24");
  await until(() => HangUpModule.Ins.sectionId === 24);
  await enter("allNStartHero", "3");
  await until(() => HeroModule.Ins.uuidListOnPos.filter(Boolean).length === 5);
  await enter("addItem", "30000101", "7");
  await until(() => BagModule.Ins.getItemNumByID(30000101) >= 7);
  const midnight = startOfServerDay(GameMgr.Ins.serverTime) + DAY;
  await enter("serverCrossDay");
  await until(() => GameMgr.Ins.serverTime >= midnight);
  await enter("serverCrossDay", "5");
  await until(() => GameMgr.Ins.serverTime >= midnight + 5 * 3600);
  expect(game.server.world.accounts[AgentMgr.Ins.account]!.isDeveloper).toBeUndefined();
});

test("a text that a command can't read is refused", () => {
  GMCustomCommand.allNStartHero!(["three"]);
  GMCustomCommand.addAttr!(["1", "5"]);
  GMCustomCommand.setNumR!(["../7"]);
  expect(game.notices).toEqual(["star填写有误", "pairs填写有误", "version填写有误"]);
});

test("orders change what the server holds, and the client hears of it", async () => {
  const run = (name: string, ...texts: string[]): void => GMCustomCommand[name]!(texts);
  const player = () => Object.values(game.server.world.accounts[AgentMgr.Ins.account]!.players)[0]!;
  run("HangUpSkipLayer", "46");
  run("allNStartHero", "3");
  await until(() => HeroModule.Ins.uuidListOnPos.filter(Boolean).length === 5);
  const [first] = HeroModule.Ins.uuidListOnPos;
  const { fightCap = 0 } = HeroModule.Ins.getHero(first)!;
  run("addAttr", "1", "[[1, 500000]]");
  await until(() => HeroModule.Ins.getHero(first)!.fightCap! > fightCap);
  run("ClearHeroBag");
  await until(() => player().holdings.heroes.length === 5);
  run("SetTowerLayer", "12");
  await until(() => EndlessTowerModule.Ins.challengeInfo?.level === 12);
  run("SendSystemMail", "Hi", "Woof", "[[1,1,5]]");
  await until(() => mailbox(player()).mails.some(({ theme, attachs }) => theme === "Hi" && attachs === "[[1,1,5]]"));
  const rival = game.server.world.players.find((one) => one.serverId === player().serverId && game.server.world.isResident(one))!;
  TestProxy.Ins.BattleTestRequest({ playerId: rival.playerId });
  await onScreen("BattleShellView");
});

test("the hub's hidden spot takes five taps within a second, and begins at none", async () => {
  const spot = (): void => triggerOn("HangUpView", "NewNodeGM2");
  expect(UIMgr.Ins.isOpen("GMButton")).toBe(true);
  for (let i = 0; i < 4; i++) spot();
  const { timestamp } = TimeMgr.Ins;
  await until(() => TimeMgr.Ins.timestamp > timestamp + 1.1);
  spot();
  expect(UIMgr.Ins.isOpen("GMButton")).toBe(true);
  for (let i = 0; i < 5; i++) spot();
  expect(UIMgr.Ins.isOpen("GMButton")).toBe(false);
});

test("a lot of an item is a lot; of what stands alone it's ten", async () => {
  const player = () => Object.values(game.server.world.accounts[AgentMgr.Ins.account]!.players)[0]!;
  const treasure = MagicalLO.rows.find(({ initEntryNum }) => initEntryNum?.length)!.code;
  addRewards([[Entity.EEntityTypeItem, 30000101, 10000], [Entity.EEntityTypeMagical, treasure, 10000]]);
  await until(() => player().holdings.magicals?.length);
  expect([player().holdings.magicals!.length, player().holdings.items[30000101]! >= 10000]).toEqual([10, true]);
});

test("the shop has news again on the server's next day", async () => {
  GMCustomCommand.HangUpSkipLayer!(["46"]);
  await until(() => HangUpModule.Ins.sectionId === 46);
  const today = shopDay();
  GMCustomCommand.serverCrossDay!([]);
  await until(() => shopDay() !== today);
});

test("the ranked season takes another level and more challenges", async () => {
  GMCustomCommand.HangUpSkipLayer!(["46"]);
  await until(() => QualifyingModule.Ins.info);
  const before = QualifyingModule.Ins.info!.buyTimes ?? 0;
  GMCustomCommand.setQualifyingLevel!(["5"]);
  GMCustomCommand.addQualifyingChallengeTimes!(["3"]);
  await until(() => QualifyingModule.Ins.info!.level === 5 && QualifyingModule.Ins.info!.buyTimes === before + 3);
});
