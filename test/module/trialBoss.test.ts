import { expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { WEEK } from "@/rules/serverZone";
import { List } from "@/extension/basecore/List";
import { Outcome } from "@/extension/socket/SentRequest";
import { BattleMgr } from "@/module/battle/BattleMgr";
import { BattleModule } from "@/module/battle/BattleModule";
import { GuildModule } from "@/module/guild/GuildModule";
import { NoticeMgr } from "@/module/notice/NoticeMgr";
import { NoticeType } from "@/module/notice/NoticeType";
import { ServerBossModule } from "@/module/server_boss/ServerBossModule";
import type { BossTarget } from "@/module/trial_boss/BossModule";
import { TrialBossModule } from "@/module/trial_boss/TrialBossModule";
import { ServerBossProxy } from "@/proxy/proxy/ServerBossProxy";
import { TrialBossProxy } from "@/proxy/proxy/TrialBossProxy";
import { guildOf } from "../../server/guild/guilds";
import { onScreen, until } from "../support/client";
import { outcome, startGame } from "../support/game";

const boss = () => TrialBossModule.Ins;

const game = startGame("demo", () => boss().info);

test("damage to today's boss sets a record, whose targets pay once", async () => {
  const { code } = boss().curBossCfg!;
  expect(NoticeMgr.Ins.isNoticeShow(NoticeType.trailBossEntry)).toBe(true);
  expect(await outcome(TrialBossProxy.Ins.ChallengeRequest({ code: (code % 7) + 1 }))).toBe(Outcome.Refused);
  expect(await outcome(TrialBossProxy.Ins.ReceiveMaxHurtRewardRequest())).toBe(Outcome.Refused);

  expect(await outcome(TrialBossProxy.Ins.ChallengeRequest({ code }))).toBe(Outcome.Reply);
  const { isNewRecord, achieveNum, targets } = boss();
  expect(isNewRecord).toBe(true);
  expect(achieveNum).toBeGreaterThan(0);
  expect(achieveNum).toBeLessThan(targets.length);
  expect(NoticeMgr.Ins.isNoticeShow(NoticeType.trailBoss)).toBe(false);

  expect(await outcome(TrialBossProxy.Ins.ReceiveMaxHurtRewardRequest())).toBe(Outcome.Reply);
  expect([...boss().info!.targeted!]).toEqual(targets.slice(0, achieveNum).map(({ id }) => id));
  const claimed = (): BossTarget[] => targets.filter((target) => boss().isClaimed(target));
  expect(claimed()).toHaveLength(achieveNum);
  boss().updateInfo({ maxHurt: 1e9, targeted: List.of([targets[1]!.target]) });
  expect(claimed()).toEqual([targets[1]]);
  expect(await outcome(TrialBossProxy.Ins.ReceiveMaxHurtRewardRequest())).toBe(Outcome.Refused);

  // A weaker blow takes nothing from it.
  Object.assign(game.demo.records.TrialBoss!, { maxHurt: 1e9 });
  expect(await outcome(TrialBossProxy.Ins.ChallengeRequest({ code }))).toBe(Outcome.Reply);
  expect(boss().info!.maxHurt).toBe(1e9);
});

test("the result of a battle is the boss's own, and the battle ends with it", async () => {
  TrialBossProxy.Ins.ChallengeRequest({ code: boss().curBossCfg!.code });
  await onScreen("TrialBossBattleShellView");
  const uuid = boss().battleUuid;
  BattleMgr.Ins.showBattleResulet(uuid);
  await onScreen("TrialBossNewRecordView");
  UIMgr.Ins.close("TrialBossNewRecordView", true);
  await until(() => !UIMgr.Ins.isOpen("TrialBossBattleShellView"));
  expect(BattleModule.Ins.getBattleByUUID(uuid)).toBeUndefined();
});

test("the king of monsters stays for a week, and only members of guilds fight it", async () => {
  const king = ServerBossModule.Ins;
  await until(() => king.boss);
  const { code } = king.boss!;
  const ofOthers = king.guildInfo!.hurt!;
  expect(await outcome(ServerBossProxy.Ins.ChallengeRequest())).toBe(Outcome.Reply);
  expect([king.isNewRecord, king.guildInfo!.hurt, boss().info!.maxHurt]).toEqual([true, ofOthers + king.info!.maxHurt!, 0]);
  expect(king.achieveNum).toBeGreaterThan(0);
  const { bgPath } = BattleModule.Ins.getBattleByUUID(king.battleUuid)!;
  expect(bgPath).toContain(boss().curBossCfg!.battle_background);
  const receive = () => outcome(ServerBossProxy.Ins.GetHurtRewardsRequest({ code }));
  expect([await receive(), await receive()]).toEqual([Outcome.Reply, Outcome.Refused]);
  expect(king.info!.targeted).toHaveLength(king.achieveNum);

  game.server.world.skipTime(WEEK);
  expect(await outcome(ServerBossProxy.Ins.GetServerBossInfoRequest())).toBe(Outcome.Reply);
  expect([king.info!.maxHurt, king.guildInfo!.hurt, king.boss!.code === code]).toEqual([0, ofOthers, false]);
  expect([...(king.info!.targeted ?? [])]).toEqual([]);
  const isTold = (): boolean => NoticeMgr.Ins.isNoticeShow(NoticeType.ServerBoss);
  await until(isTold);

  delete guildOf(game.demo, game.server.world)!.posts[game.demo.playerId];
  expect(await outcome(ServerBossProxy.Ins.ChallengeRequest())).toBe(Outcome.Refused);
  GuildModule.Ins.guildUpdate({});
  await until(() => !isTold());
});
