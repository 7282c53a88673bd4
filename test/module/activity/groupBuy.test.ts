import { expect, test } from "vitest";
import { Outcome } from "@/extension/socket/SentRequest";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { groupBuy } from "@/rules/activity/groupBuy";
import { settle } from "../../../server/settle";
import { until } from "../../support/client";
import { outcome, startGame, waitAndTap } from "../../support/game";

const CODE = Act.GroupBuying;
const gift = () => ActivityModule.Ins.contextOf(CODE, groupBuy)!.rows[0]!;
const price = (): number => gift().costs![0]![2];
const game = startGame("demo", () => ActivityModule.Ins.getData(CODE), ({ world }) => {
  world.skipTime();
  world.demo.offlineDt = world.now;
});

test("the price falls over the day, and nobody pays more than they have seen", async () => {
  const { demo, server: { world } } = game;
  const diamonds = (): number => demo.holdings.money[1]!;
  settle(demo, [], [[1, 1, 5000]]);
  const morning = diamonds();
  ActivityModule.Ins.openViewByCode(CODE);
  await waitAndTap("购 买", "确 定");
  await until(() => diamonds() === morning - 1000);

  world.skipTime();
  world.skipTime(23 * 3600);
  ActivityModule.Ins.requestData(CODE);
  await until(() => price() < 1000);
  const evening = price();
  const seen = JSON.stringify({ ...gift().args, num: 1 });
  const ask = async (): Promise<Outcome> =>
    new Promise((done) => void ActivityModule.Ins.doCommonOperation({ code: CODE, jsonArgs: seen }).whenEnded(done));
  expect(await ask()).toBe(Outcome.Reply);
  // So many buyers have opened the presents for all.
  expect(await outcome(ActivityModule.Ins.getCommonReward({ code: CODE, jsonArgs: '{"code":2}' }))).toBe(Outcome.Reply);
  const left = diamonds();
  expect([left < morning - 1000, morning - 1000 - left <= evening]).toEqual([true, true]);
  world.skipTime();
  expect(await ask()).toBe(Outcome.Refused);
  expect(diamonds()).toBe(left);
});
