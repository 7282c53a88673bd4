import { expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { BagModule } from "@/module/bag/BagModule";
import { GashaponMainView } from "@/module/gasha/GashaponMainView";
import { HeroGetView } from "@/module/hero/views/HeroGetView";
import { onScreen, until } from "../support/client";
import { diamonds, startGame, waitAndTrigger } from "../support/game";

const TICKET = 30000102;

startGame(undefined, () => BagModule.Ins.getItemNumByID(TICKET), ({ world }) => {
  const { createPlayer } = world;
  world.createPlayer = (...args) => {
    const player = createPlayer.apply(world, args);
    Object.assign(player.records, { HangUpSystem: { sectionId: 6, record: 5 } });
    Object.assign(player.holdings, { items: { [TICKET]: 10 }, money: { 1: 1000 } });
    return player;
  };
});

test("new heroes introduce themselves, though the client knows them before the machine has stopped shaking", async () => {
  UIMgr.Ins.open(GashaponMainView, UILayerType.View);
  await waitAndTrigger("GashaponMainView", "btn_ten");
  await until(() => UIMgr.Ins.isOpenAndShowed(HeroGetView));
  expect(UIMgr.Ins.isOpen("CommonRewardView")).toBe(true);
});

test("who is short of tickets is asked before diamonds pay", async () => {
  UIMgr.Ins.open(GashaponMainView, UILayerType.View);
  await waitAndTrigger("GashaponMainView", "btn_once");
  await until(() => BagModule.Ins.getItemNumByID(TICKET) === 9);
  await onScreen("CommonRewardView");
  await waitAndTrigger("CommonRewardView", "open_crystal_btn");
  await onScreen("CommonTipsDialog");
  expect(diamonds()).toBe(1000);
  await waitAndTrigger("CommonTipsDialog", "btn_confirm");
  await until(() => diamonds() < 1000);
});
