import { expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { Outcome } from "@/extension/socket/Asked";
import { ActivityModule } from "@/module/activity/ActivityModule";
import type { ActView337EndView } from "@/module/activity/games/ActView337EndView";
import type { GameField } from "@/module/min_game/field/GameField";
import { GameResults } from "@/module/min_game/gameResults";
import { MGFlyBirdMainComponent } from "@/module/min_game/games/MinGameFlyBird/MGFlyBirdMainComponent";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import type { AnyClass } from "@/extension/basecore/ClassUtils";
import { runs } from "../../../data/activity/runs";
import { onScreen, until } from "../../support/client";
import { diamonds, outcome, startGame, touch } from "../../support/game";

const STEP = 1 / 120;
const game = startGame("demo", () => runs.every(({ code }) => ActivityModule.Ins.getData(code)));
const data = (code: number) => ActivityModule.Ins.getData(code);
const result = (): ActView337EndView => UIMgr.Ins.getView<ActView337EndView>("ActView337EndView")!;

/** Opens a game's page and begins a run, which goes on by `step` alone. */
async function play<F extends GameField>(code: number, Field: AnyClass<F>): Promise<F> {
  if (!ActivityModule.Ins.isViewHasOpen(code)) ActivityModule.Ins.openViewByCode(code);
  await onScreen("ActEntranceView");
  await touch("开始");
  const field = UIMgr.Ins.getView("ActEntranceView")!.root.getComponentInChildren(Field)!;
  await until(() => field.isPlaying);
  field.update = () => {};
  return field;
}

/** Runs it until its end, or for so many seconds; `act` plays. */
function run(field: GameField, act: () => void = () => {}, seconds = 300): void {
  for (let time = 0; time < seconds && field.isPlaying; time += STEP) {
    act();
    field.step(STEP);
  }
}

async function closeResult(): Promise<void> {
  await onScreen("ActView337EndView");
  UIMgr.Ins.close("ActView337EndView", true);
}

test("who flaps below the middle of the next passage passes forty pairs; each mark pays once, though the link is cut", async () => {
  const field = await play(Act.BirdieJump, MGFlyBirdMainComponent);
  const flap = (): void => {
    const [upper, lower] = field["obstacles"].filter(({ x }) => x > field.ui.bird.x - 55);
    const middle = upper && lower ? (upper.y + lower.y) / 2 : 0;
    if (field["y"] < middle - 38 && field["rise"] < 0) field["flap"]();
  };
  const before = diamonds();
  game.server.world.faults.cut = { after: 0, times: 1 };
  // Chance may have it begin with the hardest passages.
  const { host } = field;
  field.host = undefined;
  for (let tries = 0; field.score <= 40 && tries < 9; tries++) {
    field.startGame();
    run(field, flap);
  }
  const best = field.score;
  expect(best).toBeGreaterThan(40);
  host!.end(best);
  await until(() => data(Act.BirdieJump).hGrade === best);
  await until(() => !GameResults.Ins.isWaiting("activity", Act.BirdieJump));
  await until(() => diamonds() === game.demo.holdings.money[1]);
  const paid = diamonds() - before;
  expect(paid).toBeGreaterThan(100);

  await closeResult();
  run(await play(Act.BirdieJump, MGFlyBirdMainComponent));
  await until(() => !GameResults.Ins.isWaiting("activity", Act.BirdieJump));
  expect([data(Act.BirdieJump).hGrade, diamonds() - before]).toEqual([best, paid]);
  const report = (grade: unknown): Promise<Outcome> =>
    outcome(ActivityModule.Ins.doCommonOperation({ code: Act.BirdieJump, jsonArgs: JSON.stringify({ grade }) }));
  for (const grade of [201, -1, 1.5, "9"]) expect(await report(grade)).toBe(Outcome.Refused);
});

test("the result shows how far the player has come and what that has won", async () => {
  const field = await play(Act.BirdieJump, MGFlyBirdMainComponent);
  field["gain"](12);
  run(field);
  await onScreen("ActView337EndView");
  const { all_damage_lb, _lb_unit, ScrollView_reward } = result().ui;
  expect([all_damage_lb.string, _lb_unit.string, ScrollView_reward.dataProvider.length]).toEqual(["12", "关", 2]);
});
