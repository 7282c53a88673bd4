import type { Triple } from "@/config/table";
import { MathUtils } from "@/extension/utils/MathUtils";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { CARES, growth, type GrowthData, limitOf, stageAt, stagesOf } from "@/rules/activity/growth";
import { startOfServerDay } from "@/rules/serverZone";
import { contributions } from "../activity/contributions";
import { LEFT_TO_ROWS, operations, type PlayerActivity } from "../activity/operations";
import { ErrorCode, refuse } from "../errors";
import { guildOf, membersOf } from "../guild/guilds";
import { settle } from "../settle";
import { shared } from "../shared";

interface Tree {
  startDt: number;
  score: number;
  /** Points given, by member. */
  given: Record<number, number>;
  /** When the residents last cared for it. */
  caredDt: number;
}

/** By activity and guild. */
const trees = shared("Growth", () => ({}) as Record<string, Tree>);

const POINTS = { care: 20, muck: 20 };
/** Seconds between a resident's cares. */
const CARE_SECONDS = 28800;
/** Points before a stage that residents leave to players. */
const SPARED_POINTS = 40;

/** The guild's tree, cared for until now. Each run starts a new one. */
function treeOf({ code, config, player, startDt, now, world }: PlayerActivity<typeof growth>): Tree | undefined {
  const guild = guildOf(player, world);
  if (!guild) return undefined;
  const guildTrees = trees(world);
  const key = `${code},${guild.id}`;
  if (guildTrees[key]?.startDt !== startDt) {
    const score = player === world.demo ? stagesOf(config)[0] - SPARED_POINTS : 0;
    guildTrees[key] = { startDt, score, given: {}, caredDt: now };
  }
  const tree = guildTrees[key]!;
  const residents = membersOf(guild, world).filter((member) => world.isResident(member));
  const times = Math.floor((now - tree.caredDt) / CARE_SECONDS);
  if (times <= 0) return tree;
  tree.caredDt += times * CARE_SECONDS;
  const nextStageScore = stagesOf(config)[stageAt(tree.score, config)] ?? Infinity;
  const maxPoints = Math.max(nextStageScore - SPARED_POINTS - tree.score, 0);
  const points = Math.min(times * POINTS.care * residents.length, maxPoints);
  for (const { playerId } of residents) tree.given[playerId] = (tree.given[playerId] ?? 0) + Math.floor(points / residents.length);
  tree.score += points;
  return tree;
}

/** How often the player has cared today, by kind. */
const caresOf = (data: GrowthData & { day?: number; cares?: number[] }, now: number): number[] => {
  if (data.day !== startOfServerDay(now)) Object.assign(data, { day: startOfServerDay(now), cares: CARES.map(() => 0) });
  return data.cares!;
};

export default operations(growth)({
  refresh(activity) {
    const { config, data, now } = activity;
    const cares = caresOf(data, now);
    const limitPerCare = limitOf(config) / CARES.length;
    data.score = treeOf(activity)?.score ?? 0;
    data.evtNum = cares.reduce((sum, num) => sum + num, 0);
    data.events = cares.reduce((bits, num, i) => bits | (num < limitPerCare ? 1 << i : 0), 0);
  },

  operate(activity, { type, muck, progress }) {
    if (type === undefined || progress !== undefined) return LEFT_TO_ROWS;
    const { config, data, player, world, now } = activity;
    const tree = treeOf(activity) ?? refuse(ErrorCode.NoGuild);
    const costs: Triple[] = [];
    let points = POINTS.care;
    const isMuck = type === 0;
    if (isMuck) {
      if (!Number.isInteger(muck) || (muck as number) < 1) refuse(ErrorCode.BadRequest);
      costs.push([Entity.EEntityTypeItem, config.t_const.muck_item, muck as number]);
      points = POINTS.muck * (muck as number);
    } else {
      const spot = CARES.findIndex((care) => care === type);
      if (spot < 0 || !MathUtils.checkBit(data.events, spot)) refuse(ErrorCode.Limit);
      caresOf(data, now)[spot]!++;
    }
    const settled = settle(player, costs, isMuck ? [] : config.t_care);
    tree.score += points;
    const givenPoints = (tree.given[player.playerId] ?? 0) + points;
    tree.given[player.playerId] = givenPoints;
    Object.assign(data, { given: givenPoints });
    for (const member of membersOf(guildOf(player, world)!, world)) world.markChanged(member);
    return settled;
  },

  onClaim({ data }, { kind, id }, num) {
    if (kind === "step") {
      data.proRwd |= 1 << (id - 1);
      return;
    }
    const timesById = new Map(data.bought);
    timesById.set(id, (timesById.get(id) ?? 0) + num);
    data.bought = [...timesById];
  },

  ranked: { figure: (data: GrowthData & { given?: number }) => data.given, residentPace: 2, guildFigure: ({ score }) => score },

  detail(activity) {
    const { given = {} } = treeOf(activity) ?? {};
    return contributions(activity, (_data, { playerId }) => given[playerId] ?? 0);
  },
});
