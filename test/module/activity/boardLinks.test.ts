import { test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import type { Node } from "@/engine/Node";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { ActView348ItemComp } from "@/module/activity/map/ActView348ItemComp";
import { BagModule } from "@/module/bag/BagModule";
import { DoCommonOperationR_Activity_S2C, EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { isEmpty } from "@/rules/activity/moles";
import { runs } from "../../../data/activity/runs";
import { activityData } from "../../../server/activity/activities";
import { until } from "../../support/client";
import { diamonds, startGame } from "../../support/game";
import { tap } from "../../support/scene";
import { tryTap } from "../../support/walk";

const TICKET = 50004001;
const CODES = [Act.WhacMole, Act.LotteryDrawTower, Act.NewMagpie, Act.BeachDiaoBao];
const game = startGame("demo", () => CODES.every((code) => ActivityModule.Ins.getData(code)));
const part = (name: string): Node | undefined => UIMgr.Ins.getView("ActEntranceView")?.getElm(name) ?? undefined;
const tapIfThere = (node: Node | undefined): void => void (node && tap(node));
const tries = [
  () => tapIfThere(part("holes")?.children.find((_, i) => !isEmpty(ActivityModule.Ins.getData(Act.WhacMole), i + 1))),
  () => tryTap("跳一次"),
  () => tapIfThere(part("cells")?.getComponentsInChildren(ActView348ItemComp).find(({ data }) => data.row === 1 && !data.column)?.node),
  () => tapIfThere(part("lands")?.children[0]),
];

const boards = CODES.map((code, i) => [code, tries[i]!] as const);

test.each(boards)("after a lost link %i goes on from where the server is", async (code, act) => {
  const { rule } = runs.find((run) => run.code === code)!;
  const tickets = (): number => game.demo.holdings.items[TICKET]!;
  const isSame = (): boolean =>
    BagModule.Ins.getItemNumByID(TICKET) === tickets() && diamonds() === game.demo.holdings.money[1] &&
    JSON.stringify(ActivityModule.Ins.getData(code)) === JSON.stringify(activityData(rule, code, game.demo, game.server.world));
  ActivityModule.Ins.openViewByCode(code);
  const before = tickets();
  game.server.world.faults.cut = { after: 0, times: 1, of: DoCommonOperationR_Activity_S2C };
  await until(() => (tickets() === before && act(), tickets() < before));
  await until(() => (UIMgr.Ins.close("CommonRewardView", true), isSame()));
  const then = tickets();
  await until(() => (UIMgr.Ins.close("CommonRewardView", true), tickets() === then && act(), tickets() < then));
  await until(() => (UIMgr.Ins.close("CommonRewardView", true), isSame()));
});
