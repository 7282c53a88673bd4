import { randomUUID } from "node:crypto";
import type { Triple } from "@/config/table";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { EBattleResult_Battle_Enum as Result, EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { EMailType_Mail_Enum as Letter } from "@/proxy/proto/MailProto";
import { TeamType_TeamExpedition_Enum as Type } from "@/proxy/proto/TeamExpeditionProto";
import { scores } from "@/rules/activity/scores";
import { IDLE_STEP, teamBoss, type TeamBossData, teamIdle, teamScore } from "@/rules/activity/teams";
import { DAY } from "@/rules/serverZone";
import { activityData, activityOf } from "../activity/activities";
import { operations, type PlayerActivity } from "../activity/operations";
import { runsFor } from "../activity/playerRuns";
import { ErrorCode, refuse } from "../errors";
import { sendMail } from "../mails";
import { duel } from "../modes/fight";
import { hangUp } from "../modes/hangUp";
import type { Player } from "../Player";
import { settle } from "../settle";
import { shared } from "../shared";
import { membersOf, pushTeamTo, type Team, teamEvents, teamOf } from "../team/teams";
import type { World } from "../World";

/** Returns a function that tells whether an activity of a rule is running for a player. */
const hasRunOf = (rule: ReturnType<typeof runsFor>[number]["rule"]) => (player: Player, world: World): boolean =>
  runsFor(player, world).some((run) => run.rule === rule);

// The boss

/** How many sections each team has passed, and in which run. */
const progress = shared("TeamBoss", () => ({ teams: {} as Record<number, { startDt: number; passed: number }> }));

/** A player's data in the current boss run. */
function bossOf(player: Player, world: World): PlayerActivity<typeof teamBoss> | undefined {
  if (world.isResident(player)) return undefined;
  const run = runsFor(player, world).find(({ rule }) => rule === teamBoss);
  return run && (activityOf(run, player, world) as unknown as PlayerActivity<typeof teamBoss>);
}

const passedBy = ({ data }: { data: TeamBossData }): number => data.currentId - 1;

/** Returns how many sections a team has passed. New teams start with the founder's. */
function passedByTeam(team: Team, world: World): number {
  const activity = membersOf(team, world).map((member) => bossOf(member, world)).find(Boolean);
  const saved = progress(world).teams[team.id];
  if (!activity) return saved?.passed ?? 0;
  if (saved?.startDt === activity.startDt) return saved.passed;
  const founder = bossOf(world.findPlayer(team.founder), world);
  const passed = founder ? passedBy(founder) : 0;
  progress(world).teams[team.id] = { startDt: activity.startDt, passed };
  return passed;
}

teamEvents[Type.TeamBoss] = {
  isRunningFor: hasRunOf(teamBoss),
  ownInfo(player, world) {
    const activity = bossOf(player, world);
    return activity ? { sectionId: passedBy(activity), targeted: activity.data.targeted } : {};
  },
  sectionOf: passedByTeam,

  onMembersChange(team, world) {
    if (!team.members.length) delete progress(world).teams[team.id];
  },

  /** The members fight one after the other, until somebody wins. Whoever hasn't passed this section then gains one. */
  challenge({ player, world }, id) {
    const activity = bossOf(player, world) ?? refuse(ErrorCode.ModeClosed);
    const team = teamOf(player, Type.TeamBoss, world)!;
    if (passedBy(activity) >= activity.config.length || id !== passedByTeam(team, world) + 1) refuse(ErrorCode.BadRequest);
    const { level, enemies } = activity.config[id - 1] ?? refuse(ErrorCode.Limit);
    const foes = enemies.map(({ code, isBoss }) => (isBoss ? { code, level, life: 4, atk: 1.5, isBoss } : { code, level }));
    const members = membersOf(team, world);
    const groupId = randomUUID();
    const hasWon = members.some((member) => {
      const { result } = duel(world, BattleType.EBattleTypeTeamExpedition, { player: member }, foes, { watchers: members, groupId });
      return result === Result.EBattleResultWin;
    });
    if (hasWon) {
      progress(world).teams[team.id]!.passed = id;
      for (const member of members) {
        const memberActivity = bossOf(member, world);
        if (memberActivity && passedBy(memberActivity) < id) memberActivity.data.currentId++;
        world.markChanged(member);
      }
    }
    pushTeamTo(members, Type.TeamBoss, world);
    return members;
  },

  claim({ player, world }, id) {
    const { config, data } = bossOf(player, world) ?? refuse(ErrorCode.ModeClosed);
    const { rewards } = config[id - 1] ?? refuse(ErrorCode.Missing);
    if (id > passedBy({ data })) refuse(ErrorCode.NotReached);
    if (data.targeted.includes(id)) refuse(ErrorCode.Claimed);
    data.targeted = [...data.targeted, id];
    return settle(player, [], rewards).clientReward;
  },
};

// Scores

/** Residents' scores grow during the week. */
function scoreOf(member: Player, world: World): number {
  if (!world.isResident(member)) return activityData(scores, Act.PersonalRecharge, member, world)?.score ?? 0;
  const days = ((world.now - world.openDt) / DAY) % 7;
  return 10 * Math.floor((days * (20 + hangUp(member).record)) / 25);
}

teamEvents[Type.TeamRecharge] = { isRunningFor: hasRunOf(teamScore), scoreOf: (member, _team, world) => scoreOf(member, world) };

teamEvents[Type.TeamHangUp] = { isRunningFor: hasRunOf(teamIdle) };

export default [
  operations(teamScore)({
    refresh({ config: marks, data, player, world }) {
      const team = teamOf(player, Type.TeamRecharge, world);
      if (!team) return;
      const total = membersOf(team, world).reduce((sum, member) => sum + scoreOf(member, world), 0);
      for (const { id, score, rewards } of marks) {
        if (total < score || data.paid.includes(id)) continue;
        data.paid = [...data.paid, id];
        sendMail(world, player, { key: Letter.EMailTypeTeamExpedition, values: [score], attachs: [...rewards], days: 30 });
      }
    },
  }),

  operations(teamIdle)({
    firstData: ({ now }) => now,
    operate(activity) {
      const { config: { rewards, efficiency, fullSeconds, minSeconds }, data: startDt, now, player, world } = activity;
      const elapsed = Math.min(now - startDt, fullSeconds);
      if (elapsed < minSeconds) refuse(ErrorCode.NotReached);
      const memberCount = teamOf(player, Type.TeamHangUp, world)?.members.length ?? 1;
      const percent = efficiency[memberCount - 1]!;
      const times = (Math.floor(elapsed / IDLE_STEP) * percent) / 100;
      activity.data = now;
      return settle(player, [], rewards.map(([type, code, num]): Triple => [type, code, Math.max(Math.floor(num * times), 1)]));
    },
  }),
];
