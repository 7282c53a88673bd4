import { expect, test } from "vitest";
import type { IServerData } from "@/core/agent/ServerData";
import { EMailType_Mail_Enum as Letter } from "@/proxy/proto/MailProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { moles } from "@/rules/activity/moles";
import { DAY } from "@/rules/serverZone";
import "../../server";
import { activityData } from "../../server/activity/activities";
import { ranksFor } from "../../server/boards";
import { mailbox } from "../../server/mails";
import { World } from "../../server/World";
import { skipDaysUntil } from "../support/skipDays";

const LETTER = Number(Letter.EMailTypeRankingTypeActivity23Player);
/** The days on which the moles and their first reskin come. */
const [FIRST, SECOND, WEEK] = [11, 46, 7];

test("reskins share a leaderboard, which pays its places once as each of them ends", () => {
  const world = new World();
  world.open([1, 2, 3].map((s_id) => ({ s_id })) as IServerData[]);
  const player = world.createPlayer(1);
  world.accounts.someone = { password: "", players: { 1: player }, recent: [1] };
  const letters = (): number => mailbox(player).mails.filter(({ key }) => key === LETTER).length;
  const place = () => ranksFor(player, world, RankType.RankingTypeWhac).selfRank;
  const goTo = (day: number): void => skipDaysUntil(world, () => world.age === day);
  for (const [i, [code, day]] of ([[362, FIRST], [1362, SECOND]] as const).entries()) {
    goTo(day);
    expect(place()?.key).toBe(0);
    activityData(moles, code, player, world)!.strikes = 5000;
    expect([place()?.rank, place()?.key]).toEqual([1, 5000]);
    goTo(day + WEEK - 1);
    expect(letters()).toBe(i);
    goTo(day + WEEK);
    expect([letters(), place()?.key]).toEqual([i + 1, 0]);
  }
  expect(world.now).toBeGreaterThan(world.openDt + SECOND * DAY);
});
