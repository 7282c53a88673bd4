import { expect, test, vi } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { GameLabel } from "@/extension/game/GameLabel";
import { Outcome } from "@/extension/socket/SentRequest";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { GuildModule } from "@/module/guild/GuildModule";
import { type RankList, RankModule } from "@/module/rank/RankModule";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import type { GrowthData } from "@/rules/activity/growth";
import { EGuildActionLogType_Guild_Enum as Log } from "@/proxy/proto/GuildProto";
import { dismiss, guildOf } from "../../../server/guild/guilds";
import { onScreen, until } from "../../support/client";
import { closeReward, diamonds, omitInfo, outcome, startGame, waitAndTap } from "../../support/game";

const game = startGame("demo", () => ActivityModule.Ins.getData(Act.GuildCultivate) && GuildModule.Ins.isJoinGuild);
const data = (): GrowthData => ActivityModule.Ins.getData(Act.GuildCultivate) as GrowthData;
const growthOnBoard = async (): Promise<number> => {
  const { selfRank } = await new Promise<RankList>((tell) => RankModule.Ins.getRankList(RankType.RankingTypeGuildCultivate, 0, 60, tell));
  return selfRank!.key!;
};

test("care brings the guild's tree to its next stage, whose reward each member takes once", async () => {
  ActivityModule.Ins.openViewByCode(Act.GuildCultivate);
  const { score = 0 } = data();
  expect(await growthOnBoard()).toBe(0);
  for (const care of ["浇水", "修剪", "除虫"]) {
    // Of the last one only the data that follow the answer tell.
    if (care === "除虫") omitInfo();
    await waitAndTap(care);
    await closeReward();
  }
  expect([data().score, data().evtNum]).toEqual([score + 60, 3]);
  expect(await growthOnBoard()).toBe(data().score);
  const before = diamonds();
  await waitAndTap("达标奖励", "领 取");
  await closeReward();
  expect(diamonds()).toBeGreaterThan(before);
  await until(() => data().proRwd);

  // Its growth has opened a pack, too.
  UIMgr.Ins.close("Act363GrowView", true);
  await waitAndTap("ButtonGift", "6元", "确 定");
  await closeReward();
  await onScreen("Act363GiftView");
  expect(UIMgr.Ins.getView("Act363GiftView")!.root.getComponentsInChildren(GameLabel).map(({ string }) => string)).toContain("限购：1/2");
});

test("fertiliser is used up, and only a guild grows one", async () => {
  const { demo, notices, server: { world } } = game;
  const { score = 0 } = data();
  const care = (args: object): Promise<Outcome> =>
    outcome(ActivityModule.Ins.doCommonOperation({ code: Act.GuildCultivate, jsonArgs: JSON.stringify(args) }));
  let told: Partial<GrowthData> = {};
  const fertilise = { code: Act.GuildCultivate, jsonArgs: '{"type":0,"muck":5}' };
  await outcome(ActivityModule.Ins.doCommonOperation(fertilise, undefined, ({ info }) => (told = JSON.parse(info!) as GrowthData)));
  await until(() => data().score === score + 100);
  // The page shows by how much it has grown.
  expect(told.score).toBe(score + 100);
  ActivityModule.Ins.openViewByCode(Act.GuildCultivate);
  await waitAndTap("施肥");
  expect(notices).toEqual(["肥料不足"]);
  dismiss(guildOf(demo, world)!, demo, world, Log.Quit);
  expect(await care({ type: 2 })).toBe(Outcome.Refused);
  const isIn = vi.spyOn(GuildModule.Ins, "isJoinGuild", "get").mockReturnValue(false);
  await waitAndTap("施肥");
  expect(notices.at(-1)).toBe("需加入联盟后才能进行植树");
  ActivityModule.Ins.setData(Act.GuildCultivate, { ...data(), score: 9999 });
  expect(UIMgr.Ins.getView("ActEntranceView")!.getElm("rewardRed")!.active).toBe(false);
  isIn.mockRestore();
});
