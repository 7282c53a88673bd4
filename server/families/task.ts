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
import { type Player, records } from "../Player";
import type { Session } from "../Session";
import { settle, type Settled } from "../settle";
import { row, rows } from "../tables";
import type { World } from "../World";

interface Track {
  /** Start of the period. */
  since: number;
  counts: Record<number, number>;
  taken: number[];
  points: number;
  boxes: number[];
}

const newTrack = (): Track => ({ since: 0, counts: {}, taken: [], points: 0, boxes: [] });
const recordOf = records("Task", () => ({
  [Type.Daily]: newTrack(), [Type.Week]: newTrack(), [Type.SecondAchievement]: newTrack(), [Type.FisherBreakthrough]: newTrack(),
}));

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
  const { now } = world;
  const since = type === Type.Daily ? startOfServerDay(now) : type === Type.Week ? startOfServerWeek(now) : 0;
  const state = recordOf(player);
  if (state[type].since !== since) state[type] = { ...newTrack(), since };
  return state[type];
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

const list = (player: Player, world: World, type: number): Fill<Task_Task_S2C>[] => {
  if ((type as Type) === Type.FishingDaily) return orderTasks(player, world);
  const state = trackOf(player, world, type);
  return tasksOf(player, type).map((task) => taskOf(player, state, task));
};

export function isTaskDone(player: Player, world: World, code: number): boolean {
  const task = row(TaskLO, code);
  return !!taskOf(player, trackOf(player, world, task.type), task).isDone;
}

const boxState = ({ points: exp, boxes: targeted }: Track) => ({ exp, targeted });

/** Level and experience, from all points. */
function achievement(player: Player, world: World): Fill<SecondAchievementTask_Task_S2C> {
  const { points, boxes } = trackOf(player, world, Type.SecondAchievement);
  let [level, exp] = [1, points];
  for (let need = rows(SecondAchievementLevelLO).get(1)!.exp; need && exp >= need; need = rows(SecondAchievementLevelLO).get(level)!.exp) {
    exp -= need;
    level++;
  }
  return { level, exp, levelTargeted: boxes };
}

/** Claims finished tasks. Activity points are kept here. */
function claim({ player, world }: Session, type: number, codes?: readonly number[]): Settled {
  const state = trackOf(player, world, type);
  const done = tasksOf(player, type).filter((task) => {
    const { isDone, isTarget } = taskOf(player, state, task);
    return isDone && !isTarget && (codes?.includes(task.code) ?? true);
  });
  if (!done.length) refuse(ErrorCode.BadRequest);
  const all = done.flatMap(({ rewards }) => rewards.triples);
  const isPoints = ([entity, code]: Triple): boolean => entity === Entity.EEntityTypeExp && code in POINTS;
  const settled = settle(player, [], all.filter((one) => !isPoints(one)));
  state.taken.push(...done.map(({ code }) => code));
  for (const [, code, num] of all.filter(isPoints)) trackOf(player, world, POINTS[code]!).points += num;
  return settled;
}

function openBox({ player, world }: Session, type: Type, id: number): Settled {
  const box = rows(type === Type.Daily ? DailyTaskBoxRewardLO : WeekTaskBoxRewardLO).get(id) ?? refuse(ErrorCode.Missing);
  const state = trackOf(player, world, type);
  if (state.points < box.exp || state.boxes.includes(id)) refuse(ErrorCode.BadRequest);
  const settled = settle(player, [], box.rewards.triples);
  state.boxes.push(id);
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
    GetTaskInfo: ({ type = 0 }, { player, world }) => ({ type, tasks: list(player, world, type) }),

    ReplaceFishTask: ({ code = 0 }, { player, world }) => replaceOrder(player, world, code),

    GetTaskReward({ type = 0, code = 0 }, session) {
      const { player, world } = session;
      const isFishing = (type as Type) === Type.FishingDaily;
      const { clientReward } = isFishing ? claimFishing(player, world, code) : claim(session, type, [code]);
      pushPoints(session);
      return { clientReward, type, tasks: list(player, world, type) };
    },

    GetTaskAllReward({ type = 0 }, session) {
      const { clientReward } = claim(session, type);
      pushPoints(session);
      return { clientReward, type, tasks: list(session.player, session.world, type) };
    },

    GetSecondAchievementTask: (_message, { player, world }) => ({ info: achievement(player, world) }),

    GetSecondAchievementLevelReward({ level = 0 }, { player, world }) {
      const { level: reached = 1, levelTargeted } = achievement(player, world);
      if (level < 2 || level > reached || [...(levelTargeted ?? [])].includes(level)) refuse(ErrorCode.BadRequest);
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
  const tells = kind !== When.LoginDay && isUnlocked(Feature.Task, player, world);
  for (const type of TRACKS) {
    const one = trackOf(player, world, type);
    one.counts[kind] = (one.counts[kind] ?? 0) + num;
    const changed = tasksOf(player, type).filter(({ subType, code }) => subType === kind && !one.taken.includes(code));
    if (changed.length && tells) world.push(player, TaskP_Task_S2C, { type, tasks: changed.map((task) => taskOf(player, one, task)) });
  }
});
