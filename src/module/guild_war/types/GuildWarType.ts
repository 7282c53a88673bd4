import { GuildWarStatus_Guild_Enum as Phase, GuildWarType_Guild_Enum as Zone } from "@/proxy/proto/GuildProto";

export type Point = readonly [x: number, y: number];
/** Values of the player's guild and of the opponent. */
type Pair<T> = readonly [own: T, other: T];

export enum RouteType {
  Top = 1, Mid = 2, Bot = 3,
}

export const PhaseNameMap: Readonly<Record<Phase, string>> = {
  [Phase.Close]: "联盟报名阶段", [Phase.ZoneMatch]: "赛区匹配阶段", [Phase.GuildMatch]: "联盟匹配阶段", [Phase.Adjust]: "报名布阵阶段",
  [Phase.LockTeam]: "锁阵阶段", [Phase.Battle]: "战斗阶段", [Phase.Account]: "结算阶段", [Phase.Relax]: "休战阶段",
};

export const GuildWarStatusMap2Color: Readonly<Partial<Record<Phase, string>>> = {
  [Phase.Close]: "#24FF00", [Phase.ZoneMatch]: "#24FF00", [Phase.GuildMatch]: "#24FF00", [Phase.Adjust]: "#24FF00",
  [Phase.LockTeam]: "#24FF00", [Phase.Battle]: "#24FF00", [Phase.Account]: "#FFFFFF",
};

export const ZoneNameMap: Readonly<Record<Zone, string>> = {
  [Zone.Normal]: "普通赛区", [Zone.Master]: "星耀赛区", [Zone.Peak]: "巅峰赛区",
};

export const RouteMap2Name = { [RouteType.Top]: "Top", [RouteType.Mid]: "Mid", [RouteType.Bot]: "Bot" } as const;

/** Seconds that the banner of a round stays. */
export const GuildWarStartViewShowTime = 3;

/** Positions to which losers fly off. */
export const GuildWarFlyTargetPos: Pair<Point> = [[-500, -450], [500, 450]];
export const GuildWarCrystalPos: Pair<Point> = [[-270, -225], [270, 235]];
export const GuildWarTowerPos: Readonly<Record<RouteType, Pair<Point>>> = {
  [RouteType.Top]: [[-293, 33], [-28, 260]], [RouteType.Mid]: [[-135, -105], [87, 90]], [RouteType.Bot]: [[50, -285], [298, -59]],
};

/** Paths of the soldiers of the player's guild. The opponent's walk them backwards. They meet between the second and the third point. */
export const SoldierPos: Readonly<Record<RouteType, readonly Point[]>> = {
  [RouteType.Top]: [[-272, -120], [-280, 240], [-170, 255], [99, 246]],
  [RouteType.Mid]: [[-186, -169], [-70, -20], [35, 10], [166, 138]],
  [RouteType.Bot]: [[-116, -278], [195, -280], [290, -260], [289, 98]],
};

/** Storage key of the last battle whose end the player has seen. */
export const GuildWarOverCache = "GuildWarOverCache";

const BLUE = "guild_war/new_spine/lanxiaojiqiren/lanxiaojiqiren";
const RED = "guild_war/new_spine/hongxiaojiqiren/hongxiaojiqiren";
export const GuildWarModelResMap: Readonly<Record<(typeof RouteMap2Name)[RouteType], Pair<string>>> = {
  Top: [BLUE, RED],
  Mid: ["guild_war/new_spine/landajiqiren/landajiqiren", "guild_war/new_spine/hongdajiqiren/hongdajiqiren"],
  Bot: [BLUE, RED],
};
