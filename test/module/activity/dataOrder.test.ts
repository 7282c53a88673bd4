import { expect, test } from "vitest";
import { ListView } from "@/component/ui/list/ListView";
import { UIMgr } from "@/core/manager/UIMgr";
import type { Node } from "@/engine/Node";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { ActView337EndView } from "@/module/activity/games/ActView337EndView";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import type { AnyRule, DataOf } from "@/rules/activity";
import { cans, CHOSEN } from "@/rules/activity/cans";
import { lanternRiddle, lanternsOf } from "@/rules/activity/lanternRiddle";
import { Lantern, touchLantern } from "@/rules/lanterns";
import { activityData } from "../../../server/activity/activities";
import { settle } from "../../../server/settle";
import { onScreen, until } from "../../support/client";
import { closeReward, omitInfo, startGame, waitAndTap } from "../../support/game";
import { tap } from "../../support/scene";
import { tryTap } from "../../support/walk";

const [TICKET, SEED] = [50004001, 50035601];
const { NanGuaDeng: CANS, LanternRiddle: LANTERNS, MoonCakeEating: CAKES, IWD_DogSendFlowers: FLOWERS, WhacMole: MOLES } = Act;
const data = (code: Act) => ActivityModule.Ins.getData(code);
const game = startGame("demo", () => [CANS, LANTERNS, CAKES, FLOWERS, MOLES].every(data), ({ world }) => {
  settle(world.demo, [], [[3, TICKET, 20], [3, SEED, 5]]);
  own(cans, CANS, world).chosen = [1, 1, 1];
  own(lanternRiddle, LANTERNS, world).lanternData = JSON.stringify(board(0, 12));
});
const own = <R extends AnyRule>(rule: R, code: Act, world = game.server.world): DataOf<R> => activityData(rule, code, world.demo, world)!;

/** A board that moves at these lanterns solve. */
function board(...moves: number[]): Lantern[][] {
  const cells = moves.reduce((all, i) => touchLantern(all, i), Array<Lantern>(25).fill(Lantern.Lit));
  return [0, 5, 10, 15, 20].map((first) => cells.slice(first, first + 5));
}

const part = (name: string): Node => UIMgr.Ins.getView("ActEntranceView")!.getElm(name)!;

async function open(code: Act, list: string): Promise<ListView> {
  ActivityModule.Ins.openViewByCode(code);
  await until(() => ActivityModule.Ins.isViewHasOpen(code) && part(list)?.children.length);
  return part(list).getComponent(ListView)!;
}

test.each([false, true])("pages play what only new data tell, whether these come before the reply (%s) or after it", async (isLast) => {
  omitInfo(isLast);
  const cells = await open(CANS, "_list_can");
  tap(cells.node.children[0]!);
  await closeReward();
  expect(data(CANS).zMap).toHaveLength(1);
  own(cans, CANS).zMap = [CHOSEN];
  ActivityModule.Ins.setData(CANS, own(cans, CANS));
  await waitAndTap("进入下一层");
  await until(() => cells.dataProvider.length === data(CANS).gameJarShow.length && data(CANS).poollayerK === 2);

  const lanterns = await open(LANTERNS, "lanternLayer");
  const before = lanternsOf(data(LANTERNS));
  tap(lanterns.node.children[0]!);
  await until(() => data(LANTERNS).lanternData !== JSON.stringify(board(0, 12)) && !part("_block_page").active);
  expect(lanterns.dataProvider).toEqual(touchLantern(before, 0));
  await until(() => (tap(lanterns.node.children[12]!), data(LANTERNS).level === 2));
  expect(lanterns.dataProvider).toEqual(board().flat());
  await onScreen(ActView337EndView);
  expect(UIMgr.Ins.getView(ActView337EndView)!.ui._lb_unit.string).toBe("恭喜您，成功通关第1层");
  UIMgr.Ins.close("ActView337EndView", true);

  await open(FLOWERS, "cells");
  await until(() => tryTap("栽培一次"));
  await until(() => part("flyer").active);
  await closeReward();

  const holes = await open(MOLES, "holes");
  tap(holes.node.children[0]!);
  await until(() => part("hits").children.some(({ active }) => active));

  ActivityModule.Ins.openViewByCode(CAKES);
  await waitAndTap("吃10个");
  await closeReward();
});
