import { expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { DAY } from "@/rules/serverZone";
import type { WelcomeData } from "@/rules/activity/welcome";
import { addDemo } from "../../../server/demo";
import { until } from "../../support/client";
import { closeReward, comeBack, diamonds, isNoticed, startGame, touch } from "../../support/game";

const signIn = (): WelcomeData | undefined => ActivityModule.Ins.getData(Act.RegressionSignin);

const game = startGame("old", () => ActivityModule.Ins.getData(Act.GameCommunityTask), ({ world }) => {
  addDemo(world, "old", 99999);
  const account = world.accounts.old!;
  account.isDeveloper = false;
  delete account.players[1]!.records.Return;
});

test("who stays away for fourteen days is welcomed for a week, and again the next time", async () => {
  const { world } = game.server;
  const player = world.accounts.old!.players[1]!;
  const stayAway = (days: number): Promise<void> =>
    comeBack(() => ActivityModule.Ins.getData(Act.GameCommunityTask), async () => {
      await until(() => !world.isOnline(player));
      world.skip(days * DAY);
    });
  await stayAway(13);
  expect(signIn()).toBeUndefined();
  await stayAway(14);
  const before = diamonds();
  await touch("回流", "签到");
  await closeReward();
  await until(() => signIn()!.targeted.length);
  // What 1260 yuan bring back, three tenths on the first day.
  expect([diamonds() - before, signIn()!.targeted, isNoticed(Act.RegressionSignin)]).toEqual([567, [1], false]);
  world.skip();
  await until(() => isNoticed(Act.RegressionSignin));
  world.skip(6 * DAY);
  await until(() => !UIMgr.Ins.isOpen("ActEntranceView"));
  await stayAway(14);
  expect(signIn()).toMatchObject({ count: 1, targeted: [] });
});
