import { expect, test } from "vitest";
import { ItemLO } from "@/config/item";
import { UIMgr } from "@/core/manager/UIMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { BagModule } from "@/module/bag/BagModule";
import { BagConverSelectView, type Candidate } from "@/module/exchange/BagConverSelectView";
import { ItemBeItemView } from "@/module/exchange/ItemBeItemView";
import { MagicalModule } from "@/module/magical/MagicalModule";
import { RuneModule } from "@/module/rune/RuneModule";
import { BagProxy } from "@/proxy/proxy/BagProxy";
import { ownRows } from "@/rules/rows";
import { ticketOf } from "@/rules/tickets";
import { onScreen, until } from "../support/client";
import { startGame, triggerOn } from "../support/game";

const [LAMP_TICKET, FANG_TICKET, GREEN_TICKET] = [34100021, 34000011, 34000012];
const [LAMP, BALL] = [80000001, 80000002];

const game = startGame("demo", () => MagicalModule.Ins.uuid2MagicalMap.length && RuneModule.Ins.runeList.length);

const held = (wanted: number) => [...MagicalModule.Ins.uuid2MagicalMap.getValues(false)].filter(({ code }) => code === wanted);

test("a ticket turns the treasure that was chosen into its own, once", async () => {
  const lamps = held(LAMP).length;
  const [, treasure] = held(BALL);
  UIMgr.Ins.open(ItemBeItemView, UILayerType.View, [...BagModule.Ins.allItems].find(({ code }) => code === LAMP_TICKET));
  await onScreen(ItemBeItemView);
  triggerOn("ItemBeItemView", "slot");
  await onScreen(BagConverSelectView);
  const offered = UIMgr.Ins.getView(BagConverSelectView)!.ui.ScrollView.dataProvider as Candidate[];
  const { itemInfo, onClick } = offered.find((one) => one.itemInfo.uuid === treasure!.uuid)!;
  onClick(itemInfo);
  triggerOn("ItemBeItemView", "ColorBtn");
  triggerOn("ItemBeItemView", "ColorBtn");
  await until(() => !UIMgr.Ins.isOpen(ItemBeItemView) && UIMgr.Ins.isOpenAndShowed("CommonRewardView"));
  UIMgr.Ins.close("CommonRewardView", true);
  await until(() => held(LAMP).length > lamps);
  expect([held(LAMP).length - lamps, MagicalModule.Ins.getMagical(treasure!.uuid)]).toEqual([1, undefined]);
  expect([BagModule.Ins.getItemNumByID(LAMP_TICKET), game.demo.holdings.items[LAMP_TICKET]]).toEqual([1, 1]);
});

test("a ticket takes free pieces of its quality, or of its level and type, but never its own", () => {
  const takes = (ticket: number, piece: object) => ticketOf(ItemLO.get(ticket)!, ownRows).takes(piece);
  expect([
    takes(LAMP_TICKET, { code: BALL, level: 1 }),
    takes(LAMP_TICKET, { code: BALL, level: 2 }),
    takes(LAMP_TICKET, { code: BALL, level: 1, heroUuid: "hero" }),
    takes(LAMP_TICKET, { code: LAMP, level: 1 }),
    takes(LAMP_TICKET, { code: 80000003, level: 1 }),
  ]).toEqual([true, false, false, false, false]);
  const runes = [70000103, 70000303, 70000403, 70000503, 70000304].map((code) => ({ code }));
  const taken = (ticket: number) => runes.filter((rune) => takes(ticket, rune)).map(({ code }) => code);
  expect([taken(FANG_TICKET), taken(GREEN_TICKET)]).toEqual([[70000303, 70000403, 70000503], [70000303]]);
});

test("the server gives nothing for what isn't the player's, is worn or doesn't fit", async () => {
  const answer = (code: number, named: unknown) =>
    new Promise((resolve) => void BagProxy.Ins.UsePropRequest({ code, num: 1, ext: JSON.stringify(named) }).whenEnded(resolve));
  const before = JSON.stringify(game.demo.holdings);
  const worn = held(LAMP)[0]!;
  const [ball, other] = held(BALL);
  for (const named of [null, [], ["nobody's"], [worn.uuid], [ball!.uuid, other!.uuid], [[...RuneModule.Ins.runeList][0]!.uuid]]) {
    await answer(LAMP_TICKET, named);
  }
  expect(JSON.stringify(game.demo.holdings)).toBe(before);
  expect(game.notices).toHaveLength(6);
});
