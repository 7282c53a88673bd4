import { expect, test, vi } from "vitest";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { openScreen } from "@/module/common/openScreen";
import { CommunityWelfareModule } from "@/module/communityWelfare/CommunityWelfareModule";
import { NoticeType } from "@/module/notice/NoticeType";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { EMailType_Mail_Enum as Letter } from "@/proxy/proto/MailProto";
import { isClaimable } from "@/rules/activity";
import type { CommunityData } from "@/rules/activity/community";
import { DAY } from "@/rules/serverZone";
import { mailbox } from "../../server/mails";
import { onScreen, until } from "../support/client";
import { closeReward, diamonds, isDotLit, startGame, waitAndTap } from "../support/game";
import { tryTap } from "../support/walk";

const data = (): CommunityData | undefined => ActivityModule.Ins.getData(Act.GameCommunityTask);
const game = startGame("demo", data);
const letters = (key: Letter): number => mailbox(game.demo).mails.filter((mail) => mail.key === key).length;

test("a visit to the forum brings its gift by letter once; each day there counts once", async () => {
  const pages = vi.spyOn(SDKMgr.Ins.sdk, "openURL").mockReturnValue(undefined as never);
  expect(isDotLit(NoticeType.COMMUNITY_WELFARE_ENTRANCE)).toBe(true);
  openScreen("CommunityWelfareEntrance");
  await onScreen("CommunityWelfareEntrance");
  expect(isDotLit(NoticeType.COMMUNITY_WELFARE_TASK)).toBe(false);
  const go = (): Promise<void> => waitAndTap("btn_go");
  for (const times of [1, 2]) {
    await waitAndTap("way");
    await until(() => letters(Letter.EMailTypeCommunityWelfare1) === 1 && data()!.mails.length === 1);
    expect(pages).toHaveBeenCalledTimes(times);
  }
  expect(game.notices).toEqual(["您已领取该份奖励，请查看信件"]);

  await waitAndTap("签到论坛");
  await go();
  await until(() => isDotLit(NoticeType.COMMUNITY_WELFARE_SIGN));
  const before = diamonds();
  await go();
  await closeReward();
  await until(() => !isDotLit(NoticeType.COMMUNITY_WELFARE_SIGN));
  expect(diamonds()).toBeGreaterThan(before);
  const days = (): number => data()!.tasks[0]!.key;
  expect(days()).toBe(1);
  game.server.world.skipTime(DAY);
  await go();
  await until(() => days() === 2);
});

test("a lost link during a claim neither costs the gift nor brings it twice", async () => {
  const { world } = game.server;
  vi.spyOn(SDKMgr.Ins.sdk, "openURL").mockReturnValue(undefined as never);
  openScreen("CommunityWelfareEntrance");
  await onScreen("CommunityWelfareEntrance");
  world.faults.cut = { after: 0, times: 1 };
  await waitAndTap("way");
  await until(() => !world.faults.cut!.times);
  await until(() => (tryTap("way"), data()!.mails.length === 1));
  await until(() => (tryTap("way"), game.notices.includes("您已领取该份奖励，请查看信件")));
  expect(letters(Letter.EMailTypeCommunityWelfare1)).toBe(1);
});

test("a share pays once a week, ten seconds after the first tap", async () => {
  const { world } = game.server;
  vi.spyOn(ZoneUtils.Ins, "area", "get").mockReturnValue(ZoneType.KR);
  const share = vi.spyOn(SDKMgr.Ins.sdk, "share");
  const letter = Letter.EMailTypeCommunityWelfare3;
  openScreen("CommunityWelfareEntrance");
  await waitAndTap("分享有礼", "way", "way");
  expect(share).toHaveBeenCalledTimes(2);
  await until(() => letters(letter) === 1);
  await until(() => data()!.eventDt);
  await waitAndTap("way");
  expect(ActivityModule.Ins.isSharePolitelyGetting()).toBe(true);
  world.skipTime(7 * DAY);
  await until(() => isClaimable(CommunityWelfareModule.Ins.rows.find((row) => row.letter === letter)!));
  await waitAndTap("way");
  await until(() => letters(letter) === 2);
});
