import { expect, test, vi } from "vitest";
import { ListView } from "@/component/ui/list/ListView";
import { UIMgr } from "@/core/manager/UIMgr";
import { GameLabel } from "@/extension/game/GameLabel";
import { Outcome } from "@/extension/socket/SentRequest";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { ActivityModule } from "@/module/activity/ActivityModule";
import type { Bidder } from "@/module/activity/draws/Actview424Item";
import { ActView337EndView } from "@/module/activity/games/ActView337EndView";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { cans, CHOSEN } from "@/rules/activity/cans";
import { isSolved, lanternRiddle, lanternsOf, type RiddleData } from "@/rules/activity/lanternRiddle";
import { Lantern, touchLantern } from "@/rules/lanterns";
import { activityData } from "../../../server/activity/activities";
import { settle } from "../../../server/settle";
import { onScreen, until } from "../../support/client";
import { closeReward, diamonds, holdAnswers, omitInfo, outcome, settled, startGame, triggerOn, waitAndTap } from "../../support/game";
import { at, finger, tap } from "../../support/scene";

const [TICKET, COIN] = [50004001, 50002801];
const { FantasticAppreciate: AUCTION, FantasticExchangeShop: MARKET } = Act;
const { NanGuaDeng: CANS, LanternRiddle: LANTERNS, NewNormalDraw2: SHIP } = Act;
const data = (code: Act) => ActivityModule.Ins.getData(code);
const game = startGame("demo", () => [AUCTION, MARKET, CANS, LANTERNS, SHIP].every(data));
const held = (item = TICKET): number => game.demo.holdings.items[item] ?? 0;
const page = () => UIMgr.Ins.getView("ActEntranceView")!;
const ask = (code: Act, args: object): Promise<Outcome> =>
  outcome(ActivityModule.Ins.doCommonOperation({ code, jsonArgs: JSON.stringify(args) }));

async function open(code: Act): Promise<void> {
  ActivityModule.Ins.openViewByCode(code);
  await until(() => ActivityModule.Ins.isViewHasOpen(code) && page().getElm("area"));
}

test("an antique is sold for its bid, and one that was finished as the player left pays as they return, once", async () => {
  await open(AUCTION);
  const [tickets, coins] = [held(), held(COIN)];
  // Lines are translated all together.
  vi.spyOn(ActivityModule.Ins, "getHelpLang").mockReturnValue(["Mine!"]);
  await waitAndTap("开始鉴定");
  await until(() => data(AUCTION).curRound === 1);
  const bidders = page().getElm("rolelayer")!.getComponent(ListView)!;
  await until(() => bidders.dataProvider.some((bidder) => (bidder as Bidder).tips === "Mine!"));
  const bid = data(AUCTION).curRoundMoney;
  await waitAndTap("成交", "确 定");
  await closeReward();
  expect([tickets - held(), held(COIN) - coins, !!data(AUCTION).curRound]).toEqual([1, bid, false]);
  UIMgr.Ins.close("ActEntranceView", true);

  await ask(AUCTION, { type: 1 });
  while (!data(AUCTION).isFinish) {
    await ask(AUCTION, { type: 2 });
    await until(() => data(AUCTION).curRound > 1);
  }
  const last = data(AUCTION).curRoundMoney;
  await open(AUCTION);
  await until(() => !data(AUCTION).curRound);
  expect(held(COIN) - coins).toBe(bid + last);
  expect(await ask(AUCTION, { type: 3 })).toBe(Outcome.Refused);
});

test.each([false, true])("the bidders speak also where only the data tell of the round, before the answer or after it", async (isLast) => {
  omitInfo(isLast);
  await open(AUCTION);
  await waitAndTap("演示");
  const bidders = page().getElm("rolelayer")!.getComponent(ListView)!;
  await until(() => bidders.dataProvider.some((bidder) => (bidder as Bidder).tips));
  await waitAndTap("成交", "确 定");
  await until(() => !data(AUCTION).curRound);
});

test("no bidder tells the last price before the hammer falls", async () => {
  await open(AUCTION);
  await waitAndTap("演示");
  while (!data(AUCTION).isFinish) await waitAndTap("继续竞拍");
  const bidders = page().getElm("rolelayer")!.getComponent(ListView)!;
  const bids = bidders.dataProvider.flatMap((bidder) => (bidder as Bidder).costnum ?? []);
  expect(bids).toEqual([data(AUCTION).lastRoundMoney]);
  await until(() => !data(AUCTION).curRound);
});

test("a demonstration costs nothing and pays nothing", async () => {
  const before = [held(), held(COIN)];
  for (const type of [4, 3]) expect(await ask(AUCTION, { type })).toBe(Outcome.Reply);
  expect([held(), held(COIN)]).toEqual(before);
});

test("cans break one after the other until the chosen prize is found; then the way up is open", async () => {
  settle(game.demo, [], [[3, TICKET, 20]]);
  await open(CANS);
  await waitAndTap("一键敲罐");
  expect(game.notices.at(-1)).toBe("请先选择这一层的心仪奖励");
  triggerOn("ActEntranceView", "_btn_add");
  await onScreen("ActView340Chose");
  await waitAndTap("wish", "古宅探灵");
  triggerOn("ActView340Chose", "btn_sure");
  await until(() => data(CANS).chosen[0] === 1);
  const tickets = held();
  await waitAndTap("一键敲罐");
  await closeReward();
  const { zMap } = data(CANS);
  expect([tickets - held(), zMap.indexOf(CHOSEN)]).toEqual([zMap.length, zMap.length - 1]);
  await waitAndTap("进入下一层");
  await until(() => data(CANS).poollayerK === 2);
  expect(activityData(cans, CANS, game.demo, game.server.world)!.zMap).toEqual([]);
  await waitAndTap("一键敲罐");
  expect(page().getElm("_lb_floor")!.getComponent(GameLabel)!.string).toBe("幽灵古堡");
});

test("a tap ends a run of cans, also where new data come later than the answer", async () => {
  const { Ins } = ActivityModule;
  const { setData } = Ins;
  activityData(cans, CANS, game.demo, game.server.world)!.chosen = [1, 1, 1];
  Ins.setData(CANS, { ...data(CANS), chosen: [1, 1, 1] });
  omitInfo();
  vi.spyOn(Ins, "setData").mockImplementation((code, now) => void setTimeout(() => setData.call(Ins, code, now), 100));
  await open(CANS);
  const { length } = data(CANS).places;
  await waitAndTap("一键敲罐");
  await until(() => data(CANS).places.length > length);
  tap(page().getElm("_btn_block")!);
  await closeReward();
  expect(data(CANS).places).toHaveLength(length + 1);
});

/** The cells to touch: each of the 2^25 choices follows from that of the first line. */
function solve(board: readonly Lantern[]): number[] {
  for (let first = 0; first < 2 ** 5; first++) {
    let cells = [...board];
    const touched: number[] = [];
    for (let i = 0; i < 25; i++) {
      const isDue = i < 5 ? !!((first >> i) & 1) : cells[i - 5] === Lantern.Dark;
      if (!isDue || cells[i] === Lantern.Blocked) continue;
      touched.push(i);
      cells = touchLantern(cells, i);
    }
    if (isSolved(cells)) return touched;
  }
  throw new Error("nothing solves that board");
}

const riddle = (): RiddleData => activityData(lanternRiddle, LANTERNS, game.demo, game.server.world)!;

/** Taps the last lantern after all other moves. */
async function light(): Promise<void> {
  await open(LANTERNS);
  await until(() => page().getElm("lantern"));
  const moves = solve(lanternsOf(riddle()));
  const last = moves.pop()!;
  for (const i of moves) expect(await ask(LANTERNS, { id: 1, pos: [Math.floor(i / 5) + 1, (i % 5) + 1] })).toBe(Outcome.Reply);
  tap(page().getElm("lanternLayer")!.children[last]!);
}

test("whoever leaves the lanterns as they begin to shine sees at once what they have brought", async () => {
  await light();
  await until(() => riddle().level === 2 && !SocketMgr.Ins.pendingRequests.length);
  // Another touch meanwhile is ignored.
  tap(page().getElm("lanternLayer")!);
  expect(game.notices.filter(Boolean)).toEqual([]);
  UIMgr.Ins.close("ActEntranceView", true);
  await onScreen(ActView337EndView);
  expect([UIMgr.Ins.isOpen("CommonRewardView"), diamonds()]).toEqual([false, game.demo.holdings.money[1]]);
});

test("lanterns that all shine pay once, and the next board comes", async () => {
  const before = game.demo.holdings.money[1]!;
  await light();
  await onScreen(ActView337EndView);
  expect(UIMgr.Ins.getView(ActView337EndView)!.ui._lb_unit.string).toBe("恭喜您，成功通关第1层");
  UIMgr.Ins.close("ActView337EndView", true);
  await until(() => diamonds() === game.demo.holdings.money[1]);
  expect([riddle().level, game.demo.holdings.money[1]! > before]).toEqual([2, true]);
  await until(() => page().getElm("curLayerLb") && data(LANTERNS).level === 2);
});

test("each lantern touched while a move is on its way is switched, but none of the next board", async () => {
  await open(LANTERNS);
  await until(() => page().getElm("lantern"));
  const lanterns = page().getElm("lanternLayer")!.children;
  const board = lanternsOf(riddle());
  const moves = solve(board);
  let now = TimeMgr.Ins.realTime;
  vi.spyOn(TimeMgr.Ins, "realTime", "get").mockImplementation(() => now);
  const asked = vi.spyOn(ActivityModule.Ins, "doCommonOperation");
  const deliver = holdAnswers();
  for (const i of moves) {
    now++;
    tap(lanterns[i]!);
  }
  now++;
  const other = at(lanterns[board.findIndex((lantern, i) => lantern !== Lantern.Blocked && !moves.includes(i))]!);
  const lateFinger = finger();
  lateFinger.down(other);
  deliver();
  await until(() => riddle().level === 2 && page().getElm("_block_page")!.active);
  lateFinger.up(other);
  await onScreen(ActView337EndView);
  UIMgr.Ins.close("ActView337EndView", true);
  await until(() => diamonds() === game.demo.holdings.money[1]);
  await settled();
  expect(asked).toHaveBeenCalledTimes(moves.length);
});

test("the auction's market exchanges also what costs nothing", async () => {
  const { Ins } = ActivityModule;
  const { config: [[id, rewards, [[type, item]], limit]], ...info } = Ins.getInfo(MARKET)!;
  Ins.updateInfo({ ...info, config: JSON.stringify([[id, rewards, [[type, item, 0]], limit]]) });
  const asked = vi.spyOn(Ins, "doCommonOperation");
  Ins.openViewByCode(MARKET);
  await waitAndTap("领 取", "兑换1次");
  expect(asked.mock.calls.map(([{ jsonArgs }]) => jsonArgs)).toEqual([JSON.stringify({ id, num: 1 })]);
  for (const name of ["Actview88UseView", "ActView424ShopView"]) UIMgr.Ins.close(name, true);
});

test("the ship sails past others, who lie before and behind it", async () => {
  settle(game.demo, [], [[3, TICKET, 20]]);
  const { config: { t_reward_n, ...prices }, ...info } = ActivityModule.Ins.getInfo(SHIP)!;
  ActivityModule.Ins.updateInfo({ ...info, config: JSON.stringify(prices), content: JSON.stringify({ t_reward_n }) });
  await open(SHIP);
  await waitAndTap("添加10次");
  await closeReward();
  await until(() => data(SHIP).self);
  const { self, rankPre, rankAft } = data(SHIP);
  const ranks = [...rankPre, self, ...[...rankAft].reverse()].map(({ rank }: { rank: number }) => rank);
  expect(ranks).toEqual(ranks.map((_, i) => ranks[0]! + i));
});
