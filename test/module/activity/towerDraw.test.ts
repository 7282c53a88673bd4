import { expect, test, vi } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { Outcome, SentRequest } from "@/extension/socket/SentRequest";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { RankConfig } from "@/module/rank/RankConfig";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { cellsOf, isComplete, stepsOf, type TowerConfig, type TowerData, towerDraw } from "@/rules/activity/towerDraw";
import { activityData } from "../../../server/activity/activities";
import { settle } from "../../../server/settle";
import { until } from "../../support/client";
import { closeReward, diamonds, logInAgain, omitInfo, outcome, reconnected, settled, startGame, waitAndTap } from "../../support/game";
import { tryTap } from "../../support/walk";

const [CODE, TICKET] = [Act.LotteryDrawTower, 50004001];
const game = startGame("demo", () => ActivityModule.Ins.getData(CODE));
const own = (): TowerData => activityData(towerDraw, CODE, game.demo, game.server.world)!;
const data = (): TowerData => ActivityModule.Ins.getData(CODE);
const config = (): TowerConfig => ActivityModule.Ins.configOf(CODE, towerDraw)!;
const tickets = (): number => game.demo.holdings.items[TICKET]!;
const ask = (args: object): Promise<Outcome> =>
  outcome(ActivityModule.Ins.doCommonOperation({ code: CODE, jsonArgs: JSON.stringify(args) }));
const isShown = (): boolean => UIMgr.Ins.isOpenAndShowed("CommonRewardView");

test("the way leads by all hits, in their order, and ends with the last unless that leads a floor up", () => {
  const reward = [1, 1, 1] as const;
  const floors = [1, 2, 3, 4, 5].map((layers) => ({
    id: 1, layers, picture: "", cells: [10, 11, 12].map((id) => ({ id: id + 10 * layers, reward, isLast: false })),
  }));
  const tower = { floors };
  const now = (layers: number, ...sendClientList: number[]): TowerData =>
    ({ ...towerDraw.initialData, layers, sendClientList, decorationList: [[1, [1, 3]]] });
  expect(cellsOf(floors[0]!, now(1)).map((cell) => cell?.id)).toEqual([undefined, 20, undefined, 21, 22]);
  expect(stepsOf(tower, now(3, 22, 20, 40), 1)).toEqual([
    { layer: 1, cell: 4 }, { layer: 1, cell: 1 }, { layer: 2 }, { layer: 3 }, { layer: 3, cell: 0 },
  ]);
  expect(stepsOf(tower, now(1, 20, 20, 99), 1)).toEqual([{ layer: 1, cell: 1 }, { layer: 1, cell: 1 }]);
  expect(stepsOf(tower, now(2, 20), 1)).toEqual([{ layer: 1, cell: 1 }, { layer: 2 }]);
  expect(stepsOf(tower, now(4, 20), 1)).toEqual([{ layer: 1, cell: 1 }]);
  expect(isComplete(tower, { ...now(5), receiveList: [62] })).toBe(true);
  expect(isComplete(tower, { ...now(5), receiveList: [61] })).toBe(false);
});

test("the list of rewards has what ends each of twenty towers", () => {
  const shown = (levels: number): unknown[] => {
    vi.spyOn(ActivityModule.Ins, "dataOf").mockReturnValueOnce({ ...towerDraw.initialData, levels });
    const [rewards] = RankConfig.ActView385Reward!;
    const rows = rewards!.getRewardList!();
    return [rows.length, rows[0]!.targetDesc, rows.at(-1)!.targetDesc, ...rows.slice(0, 3).map(({ rewards: [prize] }) => prize!.num)];
  };
  expect([20, 21].map(shown)).toEqual([[20, "第1关", "第20关", 19, 19, 24], [20, "第21关", "第40关", 19, 19, 24]]);
});

test("the pop-up opens once the reward has reached the player", async () => {
  ActivityModule.Ins.openViewByCode(CODE);
  await waitAndTap("跳一次");
  const flights = UIMgr.Ins.getView("ActEntranceView")!.getElm("flights")!;
  await until(() => flights.children.length);
  await until(() => UIMgr.Ins.isOpen("CommonRewardView"));
  expect(flights.children).toEqual([]);
});

test("with the animation skipped the player stands below the block, and at the floor's start on the next visit", async () => {
  const x = (): number => UIMgr.Ins.getView("ActEntranceView")!.getElm("playerModel")!.x;
  ActivityModule.Ins.openViewByCode(CODE);
  await waitAndTap("跳过");
  const start = x();
  await waitAndTap("跳一次");
  await closeReward();
  await until(() => x() > start);
  UIMgr.Ins.close("ActEntranceView", true);
  ActivityModule.Ins.openViewByCode(CODE);
  await settled();
  expect(x()).toBe(start);
});

test("ten jumps lead through a barrel; who leaves midway has all of it, once", async () => {
  ActivityModule.Ins.openViewByCode(CODE);
  const before = tickets();
  await waitAndTap("跳十次");
  await until(() => data().jumps === 10);
  expect([data().layers, before - tickets()]).toEqual([3, 10]);
  UIMgr.Ins.close("ActEntranceView", true);
  await until(isShown);
  UIMgr.Ins.close("CommonRewardView", true);
  await until(() => diamonds() === game.demo.holdings.money[1]);
});

test("once the last reward has been seen the next tower rises, and jumps that are left over cost nothing", async () => {
  const { floors } = config();
  const all = floors.filter(({ id }) => id === 1).flatMap(({ cells }) => cells.map(({ id }) => id));
  Object.assign(own(), { layers: 3, receiveList: all.slice(0, -2) });
  expect(await ask({ id: 1 })).toBe(Outcome.Refused);
  ActivityModule.Ins.openViewByCode(CODE);
  const before = tickets();
  await waitAndTap("跳十次");
  await until(isShown);
  expect([before - tickets(), data().sendClientList]).toEqual([2, all.slice(-2)]);
  expect(await ask({ times: 1, id: 2 })).toBe(Outcome.Refused);
  UIMgr.Ins.close("CommonRewardView", true);
  await until(() => data().levels === 2 && data().layers === 1);
  // Once he has come out there.
  await until(() => (tryTap("跳一次"), data().receiveList!.length > 0));
});

test("the next tower is asked for once while the link is lost, and rises after that", async () => {
  ActivityModule.Ins.openViewByCode(CODE);
  await until(() => tryTap("跳一次"));
  await until(isShown);
  const floors = config().floors.filter(({ id }) => id === 1);
  Object.assign(own(), { layers: 3, receiveList: floors.flatMap(({ cells }) => cells.map(({ id }) => id)) });
  const login = vi.spyOn(AgentMgr.Ins, "connectLoginServer").mockReturnValue();
  SocketMgr.Ins.close();
  UIMgr.Ins.close("CommonRewardView", true);
  const requests = vi.spyOn(ActivityModule.Ins, "doCommonOperation");
  ActivityModule.Ins.setData(CODE, structuredClone(own()));
  expect(requests).toHaveBeenCalledOnce();
  login.mockRestore();
  await reconnected();
  await until(() => data().levels === 2 && data().layers === 1);
});

test("what a server gives for the next tower is shown", async () => {
  const { Ins } = ActivityModule;
  const { onOperated } = Ins;
  const floors = config().floors.filter(({ id }) => id === 1);
  Object.assign(own(), { layers: 3, receiveList: floors.flatMap(({ cells }) => cells.map(({ id }) => id)) });
  Ins.setData(CODE, structuredClone(own()));
  vi.spyOn(Ins, "onOperated").mockImplementationOnce((reply, args) => {
    onOperated.call(Ins, Object.assign(reply, { clientReward: settle(game.demo, [], [[1, 1, 5]]).clientReward }), args);
  });
  Ins.openViewByCode(CODE);
  await until(isShown);
  expect(data().levels).toBe(2);
  await closeReward();
  expect(diamonds()).toBe(game.demo.holdings.money[1]);
});

test("the next tower is asked for again if nobody has answered", async () => {
  const floors = config().floors.filter(({ id }) => id === 1);
  Object.assign(own(), { layers: 3, receiveList: floors.flatMap(({ cells }) => cells.map(({ id }) => id)) });
  ActivityModule.Ins.setData(CODE, structuredClone(own()));
  const unanswered = new SentRequest();
  const requests = vi.spyOn(ActivityModule.Ins, "doCommonOperation").mockReturnValueOnce(unanswered);
  ActivityModule.Ins.openViewByCode(CODE);
  await until(() => requests.mock.calls.length);
  unanswered.end(Outcome.Timeout);
  await until(() => data().levels === 2);
});

test("who has fewer tickets than jumps uses up those, also where only the data after the answer tell what they have hit", async () => {
  settle(game.demo, [[3, TICKET, tickets() - 2]]);
  await logInAgain(data);
  const before = data().jumps!;
  ActivityModule.Ins.openViewByCode(CODE);
  omitInfo();
  await waitAndTap("跳十次");
  await until(isShown);
  expect([tickets(), data().jumps! - before]).toEqual([0, 2]);
});
