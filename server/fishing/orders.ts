import { FishLO } from "@/config/fishing";
import { TaskLO } from "@/config/task";
import type { Fill } from "@/extension/socket/fields";
import type * as FishingProto from "@/proxy/proto/FishingProto";
import { type Task_Task_S2C, TaskP_Task_S2C, TaskType_Task_Enum as Type } from "@/proxy/proto/TaskProto";
import { bitingFish, fitsOrder, isOrder } from "@/rules/fishing";
import { startOfServerDay } from "@/rules/serverZone";
import { randomOf } from "../chance";
import { onDeed } from "../deeds";
import { ErrorCode, refuse } from "../errors";
import type { Handlers } from "../Family";
import type { Player } from "../Player";
import { records } from "../records";
import { settle, type Settled } from "../settle";
import { constant, row, rows } from "../tables";
import type { World } from "../World";
import { boxedFish, fishCost, removeFish } from "./box";
import { type Fisher, fisher } from "./fisher";

/** Tasks a day; the last one isn't an order. */
const TASKS = 3;

interface Order {
  code: number;
  /** Progress of a task that isn't an order. */
  key?: number;
  /** The reward has been claimed. */
  isDone?: boolean;
}

const recordOf = records("FishingOrders", () => ({ day: 0, orders: [] as Order[] }));

/** Draws a task that isn't among today's. Orders are for fish that can be caught where the player is. */
function drawTask(state: Fisher, todaysTasks: readonly Order[], place: number): Order {
  const nearbyFish = bitingFish(state.sceneId, state.level, rows);
  const choices = rows(TaskLO).all.filter((task) => {
    if ((task.type as Type) !== Type.FishingDaily || todaysTasks.some(({ code }) => code === task.code)) return false;
    return place === TASKS - 1 ? !isOrder(task) : nearbyFish.some((fish) => fitsOrder(task, fish));
  });
  return { code: randomOf(choices).code, key: 0 };
}

function ordersOfToday(player: Player, world: World): Order[] {
  const state = recordOf(player);
  const day = startOfServerDay(world.now);
  if (state.day !== day) {
    Object.assign(state, { day, orders: [] });
    while (state.orders.length < TASKS) state.orders.push(drawTask(fisher(player, world), state.orders, state.orders.length));
  }
  return state.orders;
}

const isReached = ({ code, key = 0 }: Order): boolean => key >= Number(row(TaskLO, code).target);

/** A delivered order has progress 1. */
function infoOf(order: Order, place: number): Fill<Task_Task_S2C> {
  const { code, key = 0, isDone = false } = order;
  return { code, index: place + 1, key: Math.max(key, Number(isDone)), isDone: isDone || isReached(order), isTarget: isDone };
}

/** Today's tasks. */
export const orderTasks = (player: Player, world: World): Fill<Task_Task_S2C>[] => ordersOfToday(player, world).map(infoOf);

function openOrder(player: Player, world: World, code: number): [order: Order, place: number] {
  const orders = ordersOfToday(player, world);
  const place = orders.findIndex((order) => order.code === code && !order.isDone);
  return place < 0 ? refuse(ErrorCode.Missing) : [orders[place]!, place];
}

export function replaceOrder(player: Player, world: World, code: number): Pick<Settled, "clientCost"> & { task: Fill<Task_Task_S2C> } {
  const [order, place] = openOrder(player, world, code);
  if (isReached(order)) refuse(ErrorCode.BadRequest);
  const { clientCost } = settle(player, constant("FishingRefreshDailyTaskCost"));
  Object.assign(order, drawTask(fisher(player, world), ordersOfToday(player, world), place));
  return { clientCost, task: infoOf(order, place) };
}

/** The reward of a task that is no order. */
export function claimFishing(player: Player, world: World, code: number): Pick<Settled, "clientReward"> {
  const [order] = openOrder(player, world, code);
  if (!isReached(order)) refuse(ErrorCode.NotReached);
  const { clientReward } = settle(player, [], row(TaskLO, code).rewards.triples);
  order.isDone = true;
  return { clientReward };
}

onDeed(({ player, world }, kind, num) => {
  if (!rows(TaskLO).all.some(({ type, subType }) => (type as Type) === Type.FishingDaily && subType === kind)) return;
  ordersOfToday(player, world).forEach((order, place) => {
    const { subType, target } = row(TaskLO, order.code);
    if (subType !== kind || isReached(order)) return;
    order.key = Math.min((order.key ?? 0) + num, Number(target));
    world.push(player, TaskP_Task_S2C, { type: Type.FishingDaily, tasks: [infoOf(order, place)] });
  });
});

export const orders: Handlers<typeof FishingProto> = {
  FishingDailyTaskCommit({ code = 0, uuid = "" }, { player, world }) {
    const [order, place] = openOrder(player, world, code);
    const task = row(TaskLO, code);
    const fish = boxedFish(player).find((held) => held.uuid === uuid) ?? refuse(ErrorCode.Missing);
    if (!fitsOrder(task, row(FishLO, fish.code))) refuse(ErrorCode.BadRequest);
    const delivered = removeFish(player, [uuid]);
    const { clientReward } = settle(player, [], task.rewards.triples);
    order.isDone = true;
    return { clientReward, clientCost: fishCost(delivered), task: infoOf(order, place) };
  },
};
