import { GuildFortressBattlePlayerState as State } from "./fighters";
import { GuildFortressState as Phase } from "./phases";

/** Reasons for refusing an order. */
export enum Fault {
  None = 0,
  NotBegun = 402301,
  NotIn = 402302,
  GuildOut = 402303,
  LineUpFirst = 402304,
  CantAttackBuild = 402305,
  Unknown = 402306,
  OwnBuild = 402307,
  OthersInside = 402308,
  NoLife = 402309,
  CantAttackPlayer = 402310,
  Elsewhere = 402311,
  Busy = 402312,
  CantRest = 402313,
  CantMarch = 402314,
  AlreadyThere = 402315,
  NoOwnEnd = 402316,
  NoWay = 402317,
  CantLineUp = 402318,
  NotDead = 402319,
  Tired = 402320,
  TooSoon = 402321,
  TooLate = 402322,
  Over = 402323,
  Safe = 402324,
}

export const FAULT_TEXTS: Readonly<Partial<Record<Fault, string>>> = {
  [Fault.NotBegun]: "比赛未开始",
  [Fault.NotIn]: "您未参与本次比赛",
  [Fault.GuildOut]: "您的联盟已被淘汰",
  [Fault.LineUpFirst]: "请先设置出战阵容",
  [Fault.CantAttackBuild]: "当前无法攻打该建筑",
  [Fault.Unknown]: "数据错误，找不到对应信息",
  [Fault.OwnBuild]: "无法攻打自己联盟的建筑",
  [Fault.OthersInside]: "请先击败建筑内其他联盟玩家",
  [Fault.NoLife]: "该建筑已被击破",
  [Fault.CantAttackPlayer]: "当前无法进攻该玩家",
  [Fault.Elsewhere]: "不在同一建筑，无法攻打",
  [Fault.Busy]: "对方正在战斗",
  [Fault.CantRest]: "当前无法修整",
  [Fault.CantMarch]: "当前无法行军",
  [Fault.AlreadyThere]: "当前已经在该建筑内",
  [Fault.NoOwnEnd]: "起始点和目标点至少需要有一个是本方势力才可行军",
  [Fault.NoWay]: "当前无法到达该建筑",
  [Fault.CantLineUp]: "当前无法布阵",
  [Fault.NotDead]: "当前不在死亡状态",
  [Fault.Tired]: "精力不足，请休整",
  [Fault.TooSoon]: "操作太频繁，请稍等片刻",
  [Fault.TooLate]: "行军即将结束，无法加速",
  [Fault.Over]: "比赛已结束",
  [Fault.Safe]: "大本营处于保护期，无法进攻",
};

export interface Fighter {
  readonly playerId: number;
  readonly guildId: number;
  /** The current building, or the destination of a march. */
  readonly gridId: number;
  readonly curState: State;
  readonly curPower: number;
  readonly fightCap: number;
}

export interface Building {
  readonly buildId: number;
  readonly guildId: number;
  readonly originGuildId: number;
  readonly curLife: number;
}

/** The state of the war, implemented by the server and the client. */
export interface Field {
  readonly phase: Phase;
  getBuildInfo(id: number): Building | undefined;
  getPlayerInfo(id: number): Fighter | undefined;
  /** Includes fighters on their way there. */
  getBuildShowPlayers(id: number): Iterable<Fighter>;
  isGuildOut(id: number): boolean;
  findPath(from: number, to: number, guildId: number): readonly number[];
}

/** Returns why a fighter can't give an order, or `None`. Without a line-up only `isLineUp` orders are allowed. */
export function orderFault(field: Field, fighter: Fighter | undefined, isLineUp = false): Fault {
  if (field.phase === Phase.FightEnd) return Fault.Over;
  if (field.phase !== Phase.FightProtect && field.phase !== Phase.FightNormal) return Fault.NotBegun;
  if (!fighter) return Fault.NotIn;
  if (field.isGuildOut(fighter.guildId)) return Fault.GuildOut;
  return fighter.curState === State.Init && !isLineUp ? Fault.LineUpFirst : Fault.None;
}

/** Whether it's another guild's home during the protection phase. */
const isSafe = ({ phase }: Field, build: Building | undefined, guildId: number): boolean =>
  phase === Phase.FightProtect && !!build?.originGuildId && build.guildId !== guildId;

export const lineUpFault = ({ curState }: Fighter): Fault => (curState === State.Init ? Fault.None : Fault.CantLineUp);
export const restFault = ({ curState }: Fighter): Fault => (curState === State.StandBy ? Fault.None : Fault.CantRest);
export const returnFault = ({ curState }: Fighter): Fault => (curState === State.Dead ? Fault.None : Fault.NotDead);

/** Returns why the fighter can't attack the building they stand in, or `None`. */
export function attackBuildFault(field: Field, fighter: Fighter | undefined, power = 0): Fault {
  if (fighter?.curState !== State.StandBy) return Fault.CantAttackBuild;
  const build = field.getBuildInfo(fighter.gridId);
  if (!build) return Fault.Unknown;
  if (build.guildId === fighter.guildId) return Fault.OwnBuild;
  if (isSafe(field, build, fighter.guildId)) return Fault.Safe;
  for (const occupant of field.getBuildShowPlayers(build.buildId)) {
    if (occupant.guildId !== fighter.guildId && occupant.curState !== State.Move) return Fault.OthersInside;
  }
  if (build.curLife <= 0) return Fault.NoLife;
  return fighter.curPower < power ? Fault.Tired : Fault.None;
}

export function attackPlayerFault(field: Field, fighter: Fighter, targetId: number, power = 0): Fault {
  if (fighter.curState !== State.StandBy) return Fault.CantAttackPlayer;
  const target = field.getPlayerInfo(targetId);
  if (target?.gridId !== fighter.gridId) return Fault.Elsewhere;
  if (target.guildId === fighter.guildId) return Fault.CantAttackPlayer;
  if (target.curState !== State.StandBy) return Fault.Busy;
  return fighter.curPower < power ? Fault.Tired : Fault.None;
}

export function marchFault(field: Field, { curState, gridId, guildId }: Fighter, to: number): Fault {
  if (curState !== State.StandBy) return Fault.CantMarch;
  if (to === gridId) return Fault.AlreadyThere;
  if (![gridId, to].some((id) => field.getBuildInfo(id)?.guildId === guildId)) return Fault.NoOwnEnd;
  if (isSafe(field, field.getBuildInfo(to), guildId)) return Fault.Safe;
  return field.findPath(gridId, to, guildId).length ? Fault.None : Fault.NoWay;
}

/** Returns why a march can't be sped up, or `None`. `cooldownSeconds` are those before the next speed-up. */
export function speedUpFault(remainingSeconds: number, cooldownSeconds: number, minRemainingSeconds: number): Fault {
  if (remainingSeconds <= minRemainingSeconds) return Fault.TooLate;
  return cooldownSeconds > 0 ? Fault.TooSoon : Fault.None;
}

/** Returns the enemies that a fighter can attack in the current building, weakest first. */
export function rivalsOf(field: Field, { gridId, guildId }: Fighter): Fighter[] {
  const occupants = [...field.getBuildShowPlayers(gridId)];
  const rivals = occupants.filter((occupant) => occupant.guildId !== guildId && occupant.curState === State.StandBy);
  return rivals.sort((a, b) => a.fightCap - b.fightCap);
}
