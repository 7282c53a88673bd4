import { expect, test } from "vitest";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { DAY } from "@/rules/serverZone";
import { FAIR_TICKET } from "../../data/activity/packs";
import { countDeed } from "../../server/deeds";
import { settle } from "../../server/settle";
import { until } from "../support/client";
import { closeReward, startGame, waitAndTap } from "../support/game";

/** The first day of the new year's festival. */
const NEW_YEAR = 84;
const [, TICKET] = FAIR_TICKET;
const data = (code: Act) => ActivityModule.Ins.getData(code);

const game = startGame("demo", () => data(Act.DailyCommonTask2) && data(Act.HeroLuckyTurntable), ({ world }) => {
  // A player like all others, who has saved nothing.
  world.accounts.demo!.isDeveloper = false;
  settle(world.demo, [[3, TICKET, world.demo.holdings.items[TICKET]!]], []);
  world.skipTime(NEW_YEAR * DAY);
  world.demo.offlineDt = world.now;
});
const tickets = (): number => game.demo.holdings.items[TICKET] ?? 0;

test("what a day's tasks bring is played at the new festival, which has its button on the main screen", async () => {
  const { demo, server: { world } } = game;
  for (const when of [When.ReceiveHangUpRewardTimes, When.ShopBuyTimes]) countDeed({ player: demo, world }, when, 3);
  ActivityModule.Ins.askData();
  // The button, and the page of that name in its window.
  await waitAndTap("骨头庆典", "骨头庆典");
  for (const num of [6, 12]) {
    await waitAndTap("领 取");
    await closeReward();
    await until(() => tickets() === num);
  }
  await waitAndTap("btn_close", "新春游园", "幸运转盘", "转10次");
  await closeReward();
  expect([tickets(), data(Act.HeroLuckyTurntable).accumulatecnt]).toEqual([2, 10]);
});
