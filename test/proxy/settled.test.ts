import { expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { BufferUtils } from "@/extension/socket/BufferUtils";
import { HeroModule } from "@/module/hero/HeroModule";
import "@/screens";
import { diamonds, startGame } from "../support/game";
import { allMessages } from "../support/registered";

startGame("demo", () => HeroModule.Ins.heroList.length);

const [PRICE, PRIZE] = [1, 100];
const SENT = { clientCost: { money: [{ code: 1, num: PRICE }] }, clientReward: { money: [{ code: 1, num: PRIZE }] } };

test("what a reply costs and brings counts once, whoever hears of it", () => {
  const exceptions: Record<string, number> = {};
  for (const { name, cls, classInfo, response } of allMessages()) {
    const due = ("clientReward" in cls.fields ? PRIZE : 0) - ("clientCost" in cls.fields ? PRICE : 0);
    if (!due || !name.endsWith("R")) continue;
    const before = diamonds();
    response!(BufferUtils.decode(classInfo, BufferUtils.encode(classInfo, SENT)), []);
    UIMgr.Ins.close("CommonRewardView", true);
    const change = diamonds() - before;
    if (change !== due) exceptions[name] = change;
  }
  expect(exceptions).toEqual({
    // Other messages bring what has changed.
    ChangeNationalFlagR: 0,
    vehicleRollBackR: 0,
    // The reward waits for the end of the battle.
    ChallengeGuildTranscriptR: -PRICE,
  });
});
