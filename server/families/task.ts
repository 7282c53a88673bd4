import { DailyTaskBoxRewardLO, SecondAchievementLevelLO, SecondAchievementTaskLO, TaskLO, WeekTaskBoxRewardLO } from "@/config/task";
import type { Triple } from "@/config/table";
import { startOfServerDay, startOfServerWeek } from "@/rules/serverZone";
import type { Fill } from "@/extension/socket/fields";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { EExpType_Exp_Enum as Exp } from "@/proxy/proto/ExpProto";
import * as TaskProto from "@/proxy/proto/TaskProto";
import {
  DailyTaskP_Task_S2C, type SecondAchievementTask_Task_S2C, SecondAchievementTaskP_Task_S2C, type Task_Task_S2C,
  TaskP_Task_S2C, TaskSubType_Task_Enum as When, TaskType_Task_Enum as Type, WeekTaskP_Task_S2C,
} from "@/proxy/proto/TaskProto";
import { figureOf, onDeed } from "../deeds";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { isUnlocked } from "../features";
import { claimFishing, orderTasks, replaceOrder } from "../fishing/orders";
import { challengeInfo } from "../modes/hangUp";
import type { Player } from "../Player";
import { records } from "../records";
import type { Session } from "../Session";
import { settle, type Settled } from "../settle";
import { row, rows } from "../tables";
import type { World } from "../World";

/** A player's tasks of one type. */
interface Track {
  /** Start of the period. */
  since: number;
  /** What the player has done in it, by kind. */
  counts: Record<number, number>;
  /** Tasks whose reward has been claimed. */
  taken: number[];
  /** Activity points. */
  points: number;
  /** Boxes, or levels of achievement, whose reward has been claimed. */
  boxes: number[];
}

const newTrack = (): Track => ({ since: 0, counts: {}, taken: [], points: 0, boxes: [] });
const recordOf = records("Task", () => ({
  [Type.Daily]: newTrack(), [Type.Week]: newTrack(), [Type.SecondAchievement]: newTrack(), [Type.FisherBreakthrough]: newTrack(),
}));

/** Kinds of experience that are activity points, with the tasks that give them. */
const POINTS: Readonly<Record<number, Type>> = {
  [Exp.EExpTypeDailyTask]: Type.Daily,
  [Exp.EExpTypeWeekTask]: Type.Week,
  [Exp.EExpTypeSecondAchievement]: Type.SecondAchievement,
};

type Tracked = Type.Daily | Type.Week | Type.SecondAchievement | Type.FisherBreakthrough;
const TRACKS: readonly Tracked[] = [Type.Daily, Type.Week, Type.SecondAchievement, Type.FisherBreakthrough];
const isTracked = (type: number): type is Tracked => TRACKS.includes(type);

function trackOf(player: Player, world: World, type: number): Track {
  if (!isTracked(type)) return refuse(ErrorCode.NotBuilt);
  let since = 0;
  if (type === Type.Daily) since = startOfServerDay(world.now);
  if (type === Type.Week) since = startOfServerWeek(world.now);
  const tracks = recordOf(player);
  if (tracks[type].since !== since) tracks[type] = { ...newTrack(), since };
  return tracks[type];
}

type Row = TaskLO | SecondAchievementTaskLO;

function tasksOf(player: Player, type: number): readonly Row[] {
  if (type === Type.SecondAchievement) return rows(SecondAchievementTaskLO).all;
  const { record = 0 } = challengeInfo(player);
  return rows(TaskLO).all.filter((task) => task.type === type && record >= (task.level ?? 0));
}

function taskOf(player: Player, { counts, taken }: Track, { code, subType, target: goal }: Row): Fill<Task_Task_S2C> {
  const target = Number(goal);
  const key = Math.min(figureOf(player, subType) ?? counts[subType] ?? 0, target);
  return { code, key, isDone: key >= target, isTarget: taken.includes(code) };
}

function taskList(player: Player, world: World, type: number): Fill<Task_Task_S2C>[] {
  if ((type as Type) === Type.FishingDaily) return orderTasks(player, world);
  const track = trackOf(player, world, type);
  return tasksOf(player, type).map((task) => taskOf(player, track, task));
}

export function isTaskDone(player: Player, world: World, code: number): boolean {
  const task = row(TaskLO, code);
  return !!taskOf(player, trackOf(player, world, task.type), task).isDone;
}

const boxState = ({ points: exp, boxes: targeted }: Track) => ({ exp, targeted });

/** Level and experience, from all points. */
function achievement(player: Player, world: World): Fill<SecondAchievementTask_Task_S2C> {
  const { points, boxes } = trackOf(player, world, Type.SecondAchievement);
  let level = 1;
  let exp = points;
  const expToNext = (): number => rows(SecondAchievementLevelLO).get(level)!.exp;
  for (let need = expToNext(); need && exp >= need; need = expToNext()) {
    exp -= need;
    level++;
  }
  return { level, exp, levelTargeted: boxes };
}

/** Claims one finished task, or all without a code. Activity points are kept here. */
function claim({ player, world }: Session, type: number, code?: number): Settled {
  const track = trackOf(player, world, type);
  const claimable = tasksOf(player, type).filter((task) => {
    if (code !== undefined && task.code !== code) return false;
    const { isDone, isTarget: isClaimed } = taskOf(player, track, task);
    return isDone && !isClaimed;
  });
  if (!claimable.length) refuse(ErrorCode.BadRequest);
  const rewards = claimable.flatMap((task) => task.rewards.triples);
  const isPoints = ([rewardType, rewardCode]: Triple): boolean => rewardType === Entity.EEntityTypeExp && rewardCode in POINTS;
  const settled = settle(player, [], rewards.filter((reward) => !isPoints(reward)));
  track.taken.push(...claimable.map((task) => task.code));
  for (const [_type, pointsCode, num] of rewards.filter(isPoints)) trackOf(player, world, POINTS[pointsCode]!).points += num;
  return settled;
}

function openBox({ player, world }: Session, type: Type, id: number): Settled {
  const box = rows(type === Type.Daily ? DailyTaskBoxRewardLO : WeekTaskBoxRewardLO).get(id) ?? refuse(ErrorCode.Missing);
  const track = trackOf(player, world, type);
  if (track.points < box.exp || track.boxes.includes(id)) refuse(ErrorCode.BadRequest);
  const settled = settle(player, [], box.rewards.triples);
  track.boxes.push(id);
  return settled;
}

/** Pushes the points after a claim. */
function pushPoints(session: Session): void {
  const { player, world } = session;
  session.push(DailyTaskP_Task_S2C, { dailyTask: boxState(trackOf(player, world, Type.Daily)) });
  session.push(WeekTaskP_Task_S2C, { weekTask: boxState(trackOf(player, world, Type.Week)) });
  session.push(SecondAchievementTaskP_Task_S2C, { info: achievement(player, world) });
}

export default family(
  "Task",
  Feature.Task,
  TaskProto,
  {
    GetTaskInfo: ({ type = 0 }, { player, world }) => ({ type, tasks: taskList(player, world, type) }),

    ReplaceFishTask: ({ code = 0 }, { player, world }) => replaceOrder(player, world, code),

    GetTaskReward({ type = 0, code = 0 }, session) {
      const { player, world } = session;
      const isFishing = (type as Type) === Type.FishingDaily;
      const { clientReward } = isFishing ? claimFishing(player, world, code) : claim(session, type, code);
      pushPoints(session);
      return { clientReward, type, tasks: taskList(player, world, type) };
    },

    GetTaskAllReward({ type = 0 }, session) {
      const { clientReward } = claim(session, type);
      pushPoints(session);
      return { clientReward, type, tasks: taskList(session.player, session.world, type) };
    },

    GetSecondAchievementTask: (_message, { player, world }) => ({ info: achievement(player, world) }),

    GetSecondAchievementLevelReward({ level = 0 }, { player, world }) {
      const { level: reachedLevel = 1, levelTargeted: claimedLevels = [] } = achievement(player, world);
      if (level < 2 || level > reachedLevel || [...claimedLevels].includes(level)) refuse(ErrorCode.BadRequest);
      const { clientReward } = settle(player, [], rows(SecondAchievementLevelLO).get(level)!.rewards.triples);
      trackOf(player, world, Type.SecondAchievement).boxes.push(level);
      return { clientReward, info: achievement(player, world) };
    },

    GetDailyTask: (_message, { player, world }) => ({ dailyTask: boxState(trackOf(player, world, Type.Daily)) }),

    ReceieveDailyTaskBoxReward({ id = 0 }, session) {
      const { clientReward } = openBox(session, Type.Daily, id);
      return { clientReward, dailyTask: boxState(trackOf(session.player, session.world, Type.Daily)) };
    },

    GetWeekTask: (_message, { player, world }) => ({ weekTask: boxState(trackOf(player, world, Type.Week)) }),

    ReceieveWeekTaskBoxReward({ id = 0 }, session) {
      const { clientReward } = openBox(session, Type.Week, id);
      return { clientReward, weekTask: boxState(trackOf(session.player, session.world, Type.Week)) };
    },
  },
);

onDeed(({ player, world }, kind, num) => {
  // After a login and on a new day the client requests all tasks anyway.
  const isPushed = kind !== When.LoginDay && isUnlocked(Feature.Task, player, world);
  for (const type of TRACKS) {
    const track = trackOf(player, world, type);
    track.counts[kind] = (track.counts[kind] ?? 0) + num;
    if (!isPushed) continue;
    const changed = tasksOf(player, type).filter(({ subType, code }) => subType === kind && !track.taken.includes(code));
    if (changed.length) world.push(player, TaskP_Task_S2C, { type, tasks: changed.map((task) => taskOf(player, track, task)) });
  }
});
