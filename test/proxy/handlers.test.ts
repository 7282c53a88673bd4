import { expect, test } from "vitest";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { List } from "@/extension/basecore/List";
import { LogMgr } from "@/extension/log/LogMgr";
import { describe, type MessageClass, PBType, PFType } from "@/extension/socket/fields";
import { CanyonModule } from "@/module/canyon/CanyonModule";
import { DailyFortressModule } from "@/module/daily_fortress/DailyFortressModule";
import { FishingModule } from "@/module/fishing/FishingModule";
import { FriendModule } from "@/module/friend/FriendModule";
import { letterText } from "@/module/friendPet/FriendPetMailMainPanel";
import { GuildModule } from "@/module/guild/GuildModule";
import { HeroModule } from "@/module/hero/HeroModule";
import { MineClearanceModule } from "@/module/MineClearance/MineClearanceModule";
import { TaskModule } from "@/module/task/TaskModule";
import { TrialBossModule } from "@/module/trial_boss/TrialBossModule";
import { FriendPetMailType_Friend_Enum as LetterType } from "@/proxy/proto/FriendProto";
import { AbyssMazeProxy } from "@/proxy/proxy/AbyssMazeProxy";
import { CanyonProxy } from "@/proxy/proxy/CanyonProxy";
import { DailyFortressProxy } from "@/proxy/proxy/DailyFortressProxy";
import { FishingProxy } from "@/proxy/proxy/FishingProxy";
import { FriendProxy } from "@/proxy/proxy/FriendProxy";
import { GuildProxy } from "@/proxy/proxy/GuildProxy";
import { GuildSkillProxy } from "@/proxy/proxy/GuildSkillProxy";
import { GuildTranscriptProxy } from "@/proxy/proxy/GuildTranscriptProxy";
import { HeroProxy } from "@/proxy/proxy/HeroProxy";
import { TaskProxy } from "@/proxy/proxy/TaskProxy";
import { TrialBossProxy } from "@/proxy/proxy/TrialBossProxy";
import "@/screens";
import { answered, startGame } from "../support/game";
import { allMessages } from "../support/registered";

const { notices } = startGame("demo", () => HeroModule.Ins.heroList.length);

/** A message without any figures, with one record in each list, nested three deep. */
function bare(cls: MessageClass, depth = 0): object {
  const fields = Array.from(describe(cls) ?? [], ([, { n, ft, bt, refCls }]) => {
    if (ft === PFType.Map) return [n, new Dictionary()];
    const record = bt === PBType.object && depth < 3 ? [bare(refCls!, depth + 1)] : [];
    return [n, ft === PFType.Repeated ? List.of(record) : record[0]];
  });
  return Object.assign(new cls(), Object.fromEntries(fields));
}

test.each([
  ["says nothing", (cls: MessageClass) => new cls()],
  ["has no figures", bare],
])("a reply that %s and comes too late for who asked troubles no handler", (_what, make) => {
  const faults: unknown[][] = [];
  // What merely lacks data may say so.
  LogMgr.watchErrors((values) => values.some((value) => value instanceof Error) && faults.push(values));
  for (const { name, cls, response } of allMessages()) {
    try {
      response?.(make(cls), []);
    } catch (error) {
      faults.push([name, error]);
    }
  }
  expect(faults).toEqual([]);
});

test("what a server leaves out counts as 0 or empty", () => {
  FishingProxy.Ins.FishingPowerPPush!({ powerInfo: { power: 5, buyTimes: 2 } }, []);
  FishingProxy.Ins.FishingPowerPPush!({ powerInfo: { power: 5 } }, []);
  expect(FishingModule.Ins.fishingInfo!.buyTimes).toBe(0);
  HeroProxy.Ins.GetHeroCommonInfoRResponse!({}, []);
  AbyssMazeProxy.Ins.GetAbyssMazeInfoRResponse!({}, []);
  TaskProxy.Ins.DailyTaskPPush!({ dailyTask: { exp: 20 } }, []);
  TaskProxy.Ins.GetDailyTaskRResponse!({}, []);
  expect([HeroModule.Ins.getCommonInfo(), MineClearanceModule.Ins.getModuleData(), TaskModule.Ins.dailyTask]).toEqual([{}, {}, {}]);
  const titles = [{}, { result: 0 }].map((result) => letterText({ type: LetterType.Disturb, ...result }).title);
  expect(titles).toEqual(["家园被捣乱", "家园被捣乱"]);
});

test("a reply that merely confirms a deed leaves the player in the guild, among friends and in the game modes", async () => {
  const known = (): unknown[] => {
    const { friendList, powerInfo } = FriendModule.Ins;
    const modes = [DailyFortressModule.Ins.cTimes, CanyonModule.Ins.stageInfo, TrialBossModule.Ins.info];
    return [GuildModule.Ins.playerGuild?.guildId, friendList.length, powerInfo, ...modes];
  };
  await answered();
  const before = known();
  expect(before).not.toContain(undefined);
  GuildProxy.Ins.GuildDevoteRResponse!({}, []);
  FriendProxy.Ins.AgreeRequestRResponse!({}, []);
  FriendProxy.Ins.BuyPowerRResponse!({}, []);
  DailyFortressProxy.Ins.SweepRResponse!({}, []);
  CanyonProxy.Ins.BuyCountRResponse!({}, []);
  TrialBossProxy.Ins.ReceiveMaxHurtRewardRResponse!({}, []);
  await answered();
  expect(known()).toEqual(before);
  expect(notices).toEqual([]);
});

test("a guild's members, applicants and boss may come without the rest", async () => {
  await answered();
  const { playerGuild } = GuildModule.Ins;
  const known = (): unknown[] => [GuildModule.Ins.playerGuild, GuildModule.Ins.memberList.length, GuildModule.Ins.applicants.length > 0];
  GuildProxy.Ins.GetMemberListRResponse!({ memberList: List.of([...GuildModule.Ins.memberList].slice(0, 2)) }, []);
  expect(known()).toEqual([playerGuild, 2, true]);
  GuildProxy.Ins.GetApplyListRResponse!({}, []);
  expect(known()).toEqual([playerGuild, 2, false]);
  GuildProxy.Ins.GuildDevoteRResponse!({ playerGuild: { ...playerGuild, lastDevoteDt: undefined } }, []);
  expect(GuildModule.Ins.canSignIn).toBe(false);
  GuildProxy.Ins.GetPlayerGuildRResponse!({ playerGuild }, []);
  expect(known()).toEqual([playerGuild, 2, false]);
  // This one says that the player hasn't signed in yet.
  expect(GuildModule.Ins.canSignIn).toBe(true);
  await answered();
  expect(known()[2]).toBe(true);
  const { id } = GuildModule.Ins.getCurBossCfg!;
  GuildTranscriptProxy.Ins.GetGuildTranscriptDetailInfoRResponse!({ detailInfo: { sectionId: 1 } }, [undefined, id]);
  expect(GuildModule.Ins.getAllGuildTranscriptBossInfo.getValue(id)).toEqual({ sectionId: 1 });
});

test("what a reply doesn't list any more is gone at once, and comes back if the server still has it", async () => {
  const held = (): number[] => {
    const { requestList, selfCans } = FriendModule.Ins;
    return [requestList.length, selfCans.length, GuildModule.Ins.getSkillLevel(1, 1)];
  };
  await answered();
  const before = held();
  expect(before).not.toContain(0);
  FriendProxy.Ins.RejectRequestRResponse!({}, []);
  FriendProxy.Ins.GiveUpCanRResponse!({}, []);
  GuildSkillProxy.Ins.ResetGuildSkillRResponse!({}, []);
  expect(held()).toEqual([0, 0, 0]);
  await answered();
  expect(held()).toEqual(before);
});
