import { expect, test } from "vitest";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { CrystalTowerProxy } from "@/proxy/proxy/CrystalTowerProxy";
import { UIMgr } from "@/core/manager/UIMgr";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { BagModule } from "@/module/bag/BagModule";
import { CrystalTowerModule } from "@/module/crystal_tower/CrystalTowerModule";
import type { CrystalTurntableMainView } from "@/module/crystal_tower/CrystalTurntableMainView";
import { WalletModule } from "@/module/wallet/WalletModule";
import { settle } from "../../server/settle";
import { until } from "../support/client";
import { openScreen } from "../support/screens";
import { startGame } from "../support/game";

const GREEN = 34200001;
const points = (): number => WalletModule.Ins.getCurrency(Currency.EPropertyTypeCrystalTower);

const game = startGame("demo");

test("ten crystals are opened at once, and their points count", async () => {
  const [held, before] = [BagModule.Ins.getItemNumByID(GREEN), points()];
  await openScreen("CrystalTurntableMainView", until);
  const view = UIMgr.Ins.getView<CrystalTurntableMainView>("CrystalTurntableMainView")!;
  view.ui.btn_ope.dispatchEvent(BtnEventType.OnTouchTap);
  await until(() => UIMgr.Ins.isOpenAndShowed("CommonRewardView"));
  expect([BagModule.Ins.getItemNumByID(GREEN), points()]).toEqual([held - 10, before + 10]);
});

test("targets are taken one after the other, and begin anew after the last", async () => {
  await until(() => CrystalTowerModule.Ins.info);
  const taken: (number | undefined)[] = [];
  settle(game.demo, [], [[1, Currency.EPropertyTypeCrystalTower, 1000]]);
  for (let i = 0; i < 7; i++) {
    const { target } = CrystalTowerModule.Ins.score;
    taken.push(target?.id);
    await new Promise<void>((done) => CrystalTowerProxy.Ins.ReceiveTargetRewardRequest({ code: target!.id }).ended(() => done()));
  }
  expect(taken).toEqual([1, 2, 3, 4, 5, 6, 1]);
});
