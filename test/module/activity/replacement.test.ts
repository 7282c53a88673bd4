import { expect, test, vi } from "vitest";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { BagModule } from "@/module/bag/BagModule";
import { RuneModule } from "@/module/rune/RuneModule";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { changeHoldings } from "../../../server/Player";
import { onScreen, until } from "../../support/client";
import { holdAnswers, startGame, waitAndTap } from "../../support/game";
import { tryTap } from "../../support/walk";

const [FANG, FLAME] = [70000104, 70000204];
const [FINE_FANG, FINE_FLAME] = [70000106, 70000206];
const DUST = 34000001;

const game = startGame("demo", () => ActivityModule.Ins.getData(Act.Replacement) && RuneModule.Ins.runeList.length, ({ world }) => {
  const { demo } = world;
  const chosen = [1, 941] as const;
  const more = [{ uuid: "four", code: FANG, num: 2, chosen }, { uuid: "six", code: FINE_FANG, num: 1, chosen }];
  changeHoldings(demo, { runes: [...demo.holdings.runes!, ...more] });
});
const held = (code: number): unknown[] =>
  game.demo.holdings.runes!.filter((rune) => rune.code === code && !rune.heroUuid && rune.num).map(({ num, chosen }) => [num, chosen]);
function ask(uuid: string, code: number, chosenAttr = 0): void {
  const jsonArgs = JSON.stringify({ type: 7, replacementInfo: [{ uuid, code, chosenAttr }] });
  ActivityModule.Ins.doCommonOperation({ code: Act.Replacement, jsonArgs });
}

test("a rune becomes another kind: the finest with an attribute that the player chooses, others with the one that they have", async () => {
  const { Ins } = ActivityModule;
  const sent = vi.spyOn(Ins, "doCommonOperation");
  const info = Ins.getInfo(Act.Replacement)!;
  // Without a kind of thing they mean runes.
  Ins.updateInfo({ ...info, config: JSON.stringify([[0], info.config[1]]) });
  Ins.openViewByCode(Act.Replacement);
  await waitAndTap("target", "btn_replace");
  expect(game.notices).toEqual(["未放入符文", "请正确放入符文"]);

  await waitAndTap("origin", "btn_Node", "target");
  await waitAndTap("btn_Node", "btn_confirm");
  expect(game.notices.at(-1)).toBe("尚未选择属性，无法置换");
  await waitAndTap("selectBg", "btn_confirm", "btn_replace");
  await onScreen("CommonRewardView");
  expect(JSON.parse(sent.mock.lastCall![0].jsonArgs!)).toMatchObject({ type: 7 });
  expect([held(FINE_FANG), game.demo.holdings.items[DUST]]).toEqual([[], 700]);
  expect(game.demo.holdings.runes!.filter(({ code, num }) => num && code % 100 === 6)).toHaveLength(1);

  ask("four", FLAME, 3);
  await until(() => held(FLAME).length);
  expect([held(FANG), held(FLAME)]).toEqual([[[1, [1, 941]]], [[1, [1, 941]]]]);
});

test("a tap before the answer replaces no second rune", async () => {
  const send = vi.spyOn(ActivityModule.Ins, "doCommonOperation");
  ActivityModule.Ins.openViewByCode(Act.Replacement);
  await waitAndTap("origin", "btn_Node", "target", "btn_Node", "selectBg", "btn_confirm", "btn_replace");
  const deliver = holdAnswers();
  await until(() => send.mock.calls.length && tryTap("btn_replace"));
  deliver();
  await onScreen("CommonRewardView");
  let frames = 0;
  await until(() => ++frames > 200);
  expect(send).toHaveBeenCalledOnce();
});

test.for([
  ["of another level", "four", FINE_FLAME, 1],
  ["of the same kind", "four", FANG, 0],
  ["without an attribute", "six", FINE_FLAME, 99],
  ["that isn't the player's", "none", FLAME, 0],
] as const)("no rune %s is replaced", async ([, uuid, code, attr]) => {
  ask(uuid, code, attr);
  await until(() => game.notices.length);
  expect([held(FANG), held(FINE_FANG), game.demo.holdings.items[DUST]]).toEqual([[[2, [1, 941]]], [[1, [1, 941]]], 900]);
});

test("without its price no rune is replaced, and the page doesn't even ask", async () => {
  const dust = (): number => BagModule.Ins.getItemNumByID(DUST);
  for (const [from, to] of [[FANG, FLAME], [FANG, FLAME], [FLAME, FANG], [FLAME, FANG]] as const) {
    const before = dust();
    ask(game.demo.holdings.runes!.find(({ code, heroUuid }) => code === from && !heroUuid)!.uuid, to);
    await until(() => dust() < before);
  }
  const left = [held(FANG), held(FINE_FANG), game.demo.holdings.items[DUST]];
  expect(left).toEqual([[[2, [1, 941]]], [[1, [1, 941]]], 100]);

  ActivityModule.Ins.openViewByCode(Act.Replacement);
  await waitAndTap("origin", "btn_Node", "target", "btn_Node", "selectBg", "btn_confirm");
  const send = vi.spyOn(ActivityModule.Ins, "doCommonOperation");
  await waitAndTap("btn_replace");
  let frames = 0;
  await until(() => ++frames > 200);
  expect(send).not.toHaveBeenCalled();

  const told = game.notices.length;
  ask("six", FINE_FLAME, 1);
  await until(() => game.notices.length > told);
  expect([held(FANG), held(FINE_FANG), game.demo.holdings.items[DUST]]).toEqual(left);
});
