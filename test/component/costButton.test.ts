import { beforeEach, expect, test } from "vitest";
import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { PropertyColorLO } from "@/config/item";
import "@/core/config/GeneralConfig";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { Prefab } from "@/engine/Prefab";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameLabel } from "@/extension/game/GameLabel";
import { showPrice } from "@/module/activity/rowButton";
import { BagModule } from "@/module/bag/BagModule";
import "@/module/bag/ItemEntity";
import { WalletModule } from "@/module/wallet/WalletModule";
import "@/module/wallet/CurrencyEntity";
import data from "../../assets/resources/prefabs/common/cost_button.json";
import { at, finger, show, step } from "../support/scene";
import { fillTable } from "../support/tables";

const GOLD = { type: 1, code: 2 };
/** The currency that pays when gold runs short. */
const STAND_IN = 7;
let button: ColorCostBtnComponent;
beforeEach(() => {
  fillTable(PropertyColorLO, [{ ...GOLD, icon: "coin", re_code: STAND_IN }, { type: 1, code: 1, icon: "gem" }]);
  const node = new Prefab(data).instantiate("button");
  show({}).addChild(node);
  button = node.getComponent(ColorCostBtnComponent)!;
});

test.each([
  [99, 100, "x100", false],
  [100, 100, "x100", true],
  [0, 0, "", true],
  [200_000, 123_456, "x12.34万", true],
])("with %i held a price of %i shows as %s, enough: %s", (held, num, text, enough) => {
  WalletModule.Ins.setCurrency(GOLD.code, held);
  button.cost = { ...GOLD, num };
  const { costNum, costIcon, notEnoughColor } = button;
  expect([costNum!.string, costIcon!.source, costNum!.node.color !== notEnoughColor]).toEqual([text, "shuzhi/coin", enough]);
});

test("several prices stand side by side within the button, each warning for itself", () => {
  WalletModule.Ins.setCurrency(GOLD.code, 200_000);
  const shown = (): unknown[] =>
    button.costNode!.getComponentsInChildren(GameLabel).filter(({ node }) => node.active)
      .map(({ string, node }) => [string, node.color !== button.notEnoughColor]);
  button.cost = [[1, 1, 75], [1, 2, 123_456]];
  expect(shown()).toEqual([["75", false], ["12.3万", true]]);
  expect(button.costNode!.width * button.costNode!.scale).toBeLessThanOrEqual(button.node.width);
  button.cost = [[1, 2, 50]];
  expect(shown()).toEqual([["x50", true]]);
});

test.each(["buy", ""])("prices on an activity's button don't stick out, with the caption %j", (caption) => {
  button.string = caption;
  showPrice(button, [[1, 1, 123_456], [1, 2, 123_456]]);
  expect(button.costNode!.width * button.costNode!.scale).toBeLessThanOrEqual(button.node.width);
});

test("the caption makes room for a price, unless it is to stay", () => {
  const look = (cost?: object): unknown[] => {
    button.cost = cost as never;
    return [button.costNode!.activeInHierarchy, button.label!.node.y];
  };
  expect([look(GOLD), look()]).toEqual([[true, -6], [false, 4]]);
  button.fixStyle = true;
  expect(look(GOLD)).toEqual([true, 4]);
});

test("while it's on the screen a price follows what the player holds, and the colour with it", () => {
  const look = (): unknown[] => [button.costNum!.node.color !== button.notEnoughColor, button.color];
  const { YELLOW, GRAY } = BTN_COLOR;
  button.setCost([[1, 2, 100], [3, 30000001, 1]], YELLOW);
  expect(look()).toEqual([false, GRAY]);
  WalletModule.Ins.setCurrency(STAND_IN, 100);
  expect(look()).toEqual([true, GRAY]);
  BagModule.Ins.addItem({ code: 30000001, num: 1 });
  expect(look()).toEqual([true, YELLOW]);
  button.node.active = false;
  WalletModule.Ins.setCurrency(STAND_IN, 0);
  expect(look()).toEqual([true, YELLOW]);
  button.node.active = true;
  expect(look()).toEqual([false, GRAY]);
  button.showCondition("later");
  WalletModule.Ins.setCurrency(STAND_IN, 100);
  expect([button.costNum!.string, button.color]).toEqual(["later", GRAY]);
});

test("a tap counts as a payment if the button shows a price, or a text with an icon", () => {
  const looks = [
    () => (button.cost = GOLD),
    () => (button.cost = null),
    () => button.showCondition("x5", "energy"),
    () => button.showCondition("later"),
  ];
  const pays = (act: () => void): boolean => (act(), button.node.pays);
  expect(looks.map(pays)).toEqual([true, false, true, false]);
});

test("a tap on the price that sticks out counts, but not one beside it", () => {
  let taps = 0;
  button.addListener(BtnEventType.OnTouchTap, () => taps++);
  const tapAt = (x: number, y: number): number => {
    const one = finger();
    const point = { x: at(button.node).x + x, y: at(button.node).y + y };
    one.down(point);
    one.up(point);
    step(0.2);
    return taps;
  };
  const ABOVE = button.node.height / 2 + 8;
  expect(tapAt(0, ABOVE)).toBe(0);
  button.cost = { ...GOLD, num: 100 };
  expect([tapAt(0, ABOVE), tapAt(button.node.width / 2 - 4, ABOVE), tapAt(0, 0)]).toEqual([1, 1, 2]);
});
