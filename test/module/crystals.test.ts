import { expect, test, vi } from "vitest";
import { ItemLO } from "@/config/item";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { BagProxy } from "@/proxy/proxy/BagProxy";
import { CrystalTowerProxy } from "@/proxy/proxy/CrystalTowerProxy";
import { TouchDispatcher } from "@/engine/Touch";
import { UIMgr } from "@/core/manager/UIMgr";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { BagModule } from "@/module/bag/BagModule";
import { CrystalTowerEventType, CrystalTowerModule } from "@/module/crystal_tower/CrystalTowerModule";
import type { CommonRewardView } from "@/module/common/CommonRewardView";
import { EntityDataParser } from "@/module/common/entites/EntityDataParser";
import type { CrystalTurntableMainView } from "@/module/crystal_tower/CrystalTurntableMainView";
import { WalletModule } from "@/module/wallet/WalletModule";
import { changeHoldings } from "../../server/Player";
import { settle } from "../../server/settle";
import { row } from "../../server/tables";
import { onScreen, until } from "../support/client";
import { openScreen } from "../support/screens";
import { closeReward, settled, startGame, trigger } from "../support/game";
import { step, tap } from "../support/scene";

const GREEN = 34200001;
const points = (): number => WalletModule.Ins.getCurrency(Currency.EPropertyTypeCrystalTower);

const game = startGame("demo");

const held = (): number => BagModule.Ins.getItemNumByID(GREEN);

async function turntable(): Promise<CrystalTurntableMainView> {
  await openScreen("CrystalTurntableMainView", until);
  const view = UIMgr.Ins.getView<CrystalTurntableMainView>("CrystalTurntableMainView")!;
  // The box puts on its skin once its model has come.
  await until(() => view.ui.box_img.isLoaded);
  return view;
}

test("ten crystals are opened at once, and their points fly to the bar", async () => {
  const [crystals, before] = [held(), points()];
  const { ui } = await turntable();
  trigger(ui.btn_ope);
  await until(() => ui.drift_parent.children.length);
  expect(ui.drift_parent.children).toHaveLength(10);
  await onScreen("CommonRewardView");
  expect([held(), points()]).toEqual([crystals - 10, before + 10]);
  UIMgr.Ins.close("CommonRewardView", true);
  await until(() => !ui.drift_parent.children.length);
  expect(ui.block_panel.active).toBe(false);
});

test("the pop-up opens as many crystals as it says, though more have come in, or those that are left", async () => {
  const change = (cost: number, gain = 0): void => {
    const { clientCost, clientReward } = settle(game.demo, cost ? [[3, GREEN, cost]] : [], gain ? [[3, GREEN, gain]] : []);
    EntityDataParser.Ins.handleClientRewardAndCost(clientReward as never, clientCost as never, false);
  };
  const { ui } = await turntable();
  change(held() - 13);
  trigger(ui.btn_ope);
  await onScreen("CommonRewardView");
  const { open_crystal_btn } = UIMgr.Ins.getView<CommonRewardView>("CommonRewardView")!.ui;
  await until(() => open_crystal_btn.string === "再开3次");
  change(0, 5);
  trigger(open_crystal_btn);
  await until(() => held() < 8);
  expect(held()).toBe(5);
  await until(() => open_crystal_btn.string === "再开5次");
  // As after an answer that was lost.
  change(2);
  trigger(open_crystal_btn);
  await until(() => !held());
});

test("crystals may bring nothing but points", async () => {
  vi.spyOn(row(ItemLO, GREEN), "effect", "get").mockReturnValue('{"pool":[]}');
  const { ui } = await turntable();
  trigger(ui.btn_ope);
  await closeReward();
  await until(() => !ui.drift_parent.children.length);
  expect(ui.block_panel.active).toBe(false);
});

test.each(["break", "are asked for"])("who leaves while crystals %s still sees what they bring, and opens no more", async (moment) => {
  const view = await turntable();
  trigger(view.ui.btn_ope);
  const crystals = held();
  if (moment === "break") await until(() => held() < crystals);
  view.close();
  await onScreen("CommonRewardView");
  const { open_crystal_btn } = UIMgr.Ins.getView<CommonRewardView>("CommonRewardView")!.ui;
  expect(open_crystal_btn.node.active).toBe(false);
});

test("what was chosen last comes up, and only a pedestal on its way up turns back", async () => {
  const { img_dizuo, box_img } = (await turntable()).ui;
  const sound = vi.spyOn(AudioMgr.Ins, "playSound");
  const skin = vi.spyOn(box_img, "setSkin");
  const choose = (index: number): void => void CrystalTowerModule.Ins.dispatchEvent(CrystalTowerEventType.ClickGrid, { index });
  choose(1);
  step(0.1);
  choose(2);
  expect([sound.mock.calls.length, skin.mock.calls.length]).toEqual([1, 0]);
  step(0.2);
  expect(skin.mock.calls).toEqual([["baoxiang_5"]]);
  const { y } = img_dizuo;
  choose(0);
  step(0.05);
  expect([sound.mock.calls.length, img_dizuo.y < y]).toEqual([2, true]);
  step(0.5);
  expect([skin.mock.lastCall, img_dizuo.y]).toEqual([["baoxiang_1"], 0]);
});

test("where the rectangles of two pieces overlap, the drawn one is chosen", async () => {
  const view = await turntable();
  const piece = view.getCrystalElmByQuality(3)!;
  await until(() => piece.find("bg")!.width && !TouchDispatcher.Ins.entryAnimations.size);
  const chosenAt = (x: number): number => {
    const at = piece.toWorld({ x, y: 20 });
    TouchDispatcher.Ins.input("start", at.x, at.y);
    TouchDispatcher.Ins.input("end", at.x, at.y);
    TouchDispatcher.Ins.handle();
    return view.getSelectCrystalQuality;
  };
  expect([chosenAt(-70), chosenAt(-110)]).toEqual([3, 2]);
});

test("targets are taken one after the other, and begin anew after the last", async () => {
  await until(() => CrystalTowerModule.Ins.info);
  const taken: (number | undefined)[] = [];
  settle(game.demo, [], [[1, Currency.EPropertyTypeCrystalTower, 1000]]);
  for (let i = 0; i < 7; i++) {
    const { target } = CrystalTowerModule.Ins.score;
    taken.push(target?.id);
    await new Promise<void>((done) => CrystalTowerProxy.Ins.ReceiveTargetRewardRequest({ code: target!.id }).whenEnded(() => done()));
  }
  expect(taken).toEqual([1, 2, 3, 4, 5, 6, 1]);
});

test("a tap exchanges points for the target that shows; a second one before the answer exchanges nothing", async () => {
  await until(() => CrystalTowerModule.Ins.info);
  settle(game.demo, [], [[1, Currency.EPropertyTypeCrystalTower, 1000]]);
  const { ui } = await turntable();
  const { target } = CrystalTowerModule.Ins.score;
  const ask = vi.spyOn(CrystalTowerProxy.Ins, "ReceiveTargetRewardRequest");
  await settled();
  tap(ui.exchange_btn.node);
  tap(ui.exchange_btn.node);
  await closeReward();
  expect(ask.mock.calls.map(([{ code }]) => code)).toEqual([target!.id]);
  expect([...CrystalTowerModule.Ins.info!.targeted!]).toEqual([target!.id]);
});

test("once crystals of a colour have run out, none of another are opened until the player chooses them", async () => {
  changeHoldings(game.demo, { items: { [GREEN]: 2, [GREEN + 1]: 3 } });
  BagProxy.Ins.GetPlayerItemRequest();
  await until(() => held() === 2);
  const view = await turntable();
  trigger(view.ui.btn_ope);
  await closeReward();
  await until(() => !view.isPlayingAnimation);
  trigger(view.ui.btn_ope);
  expect([view.getSelectCrystalQuality, view.ui.btn_ope.string, game.notices]).toEqual([1, "没有宝箱", ["暂无宝箱"]]);
});
