import { expect, test, vi } from "vitest";
import { AgentMgr, agentPorts } from "@/core/agent/AgentMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { Outcome } from "@/extension/socket/SentRequest";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { Offers } from "@/module/activity/Offers";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { startReturn } from "../../../server/activity/returns";
import { addDemo } from "../../../server/demo";
import { skipGuides } from "../../../server/families/loginGame";
import { hangUp } from "../../../server/modes/hangUp";
import { until } from "../../support/client";
import { closeReward, logInAgain as playAgain, outcome, startGame, waitAndTap } from "../../support/game";
import { tap } from "../../support/scene";
import { canStart, isInGame, openScreen, pressStart } from "../../support/screens";

const game = startGame("old", () => ActivityModule.Ins.isOpen(Act.NewServerRecall), ({ world }) => {
  addDemo(world, "old", 99999);
  const account = world.accounts.old!;
  account.isDeveloper = false;
  delete account.moves;
  startReturn(account.players[1]!, world.now, 0);
  // The list groups it with the last one.
  world.servers.push({ ...world.servers.at(-1)!, s_id: 4, area: 4, s_name: "星光海岸", sChineseName_Alias: "星光海岸" });
});

test("a returning player moves to the server they choose, and is welcomed there, too", async () => {
  const account = game.server.world.accounts.old!;
  await openScreen("ActView428", until);
  await waitAndTap("selectServerBtn", "月光森林(3服)", "前往新服", "btn_confirm");
  await until(() => account.players[3] && isInGame());
  expect([AgentMgr.Ins.selectServer!.s_id, account.recent, Object.keys(account.players)]).toEqual([3, [3, 1], ["1", "3"]]);
  const player = account.players[3]!;
  Object.assign(hangUp(player), { sectionId: 12, record: 11 });
  skipGuides(player);
  // The next login waits for the player again.
  await playAgain(() => ActivityModule.Ins.isOpen(Act.RegressionSignin));
  expect(ActivityModule.Ins.getData(Act.RegressionSignin).recallMoney).toBe(1260);
  expect(ActivityModule.Ins.isOpen(Act.NewServerRecall)).toBe(false);
  // A page without its activity can be left.
  await openScreen("ActView428", until);
  await waitAndTap("btn_close");
  await until(() => !UIMgr.Ins.isOpen("ActView428"));
  await waitAndTap("回流", "签到");
  await closeReward();
});

test("only young servers without a role take movers, and who stays is asked first", async () => {
  const move = (sid: unknown): Promise<Outcome> =>
    outcome(ActivityModule.Ins.doCommonOperation({ code: Act.NewServerRecall, jsonArgs: JSON.stringify({ id: 1, sid }) }));
  expect([await move(1), await move(2), await move("3"), await move(9)]).toEqual(Array(4).fill(Outcome.Refused));
  await openScreen("ActView428", until);
  await waitAndTap("btn_close", "btn_cancle");
  expect(UIMgr.Ins.isOpen("ActView428")).toBe(true);
  // Beside the page.
  tap({ x: 0, y: 600 });
  await waitAndTap("btn_cancle");
  expect(UIMgr.Ins.isOpen("ActView428")).toBe(true);
  await waitAndTap("btn_close", "btn_confirm");
  await until(() => !UIMgr.Ins.isOpen("ActView428"));
  // Whoever isn't called has an empty record.
  ActivityModule.Ins.setData(Act.NewServerRecall, {});
  expect(ActivityModule.Ins.isOpen(Act.NewServerRecall)).toBe(false);
});

test("the invitation comes by itself with the login, once the list of servers is there", async () => {
  const offered = vi.spyOn(Offers.prototype, "consider").mockReturnValue();
  agentPorts.restart();
  await until(() => canStart());
  expect(AgentMgr.Ins.allServerData).toEqual([]);
  pressStart();
  await until(() => offered.mock.calls.some(([{ key, isFirst }]) => key === "Act428" && isFirst));
  offered.mockRestore();
});
