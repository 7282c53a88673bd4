import { expect, test, vi } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import type { Node } from "@/engine/Node";
import { Outcome } from "@/extension/socket/SentRequest";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { ResourceBarComponent } from "@/module/common/ResourceBarComponent";
import { WalletModule } from "@/module/wallet/WalletModule";
import { DoCommonOperationR_Activity_S2C, EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { ActVIew343Config, dice, type DiceData } from "@/rules/activity/dice";
import { activityData } from "../../../server/activity/activities";
import { until } from "../../support/client";
import { closeReward, holdAnswers, omitInfo, startGame } from "../../support/game";
import { tap } from "../../support/scene";
import { tryTap } from "../../support/walk";

const [DIE, SAUSAGE] = [50034301, 30000201];
const MONOPOLY = Act.Monopoly;
const data = (): DiceData | undefined => ActivityModule.Ins.getData(MONOPOLY);
const game = startGame("demo", () => data() && ActivityModule.Ins.getData(4343));
const held = (item: number): number => game.demo.holdings.items[item] ?? 0;
const own = (): DiceData => activityData(dice, MONOPOLY, game.demo, game.server.world)!;
const part = (name: string): Node => UIMgr.Ins.getView("ActEntranceView")!.getElm(name)!;
const ask = (args: object): Promise<Outcome> =>
  new Promise((done) => void ActivityModule.Ins.doCommonOperation({ code: MONOPOLY, jsonArgs: JSON.stringify(args) }).whenEnded(done));

async function open(): Promise<void> {
  UserCacheMgr.Ins.saveTodayData("ShowTipFlag", { isShow: true });
  ActivityModule.Ins.openViewByCode(MONOPOLY);
  await until(() => ActivityModule.Ins.isViewHasOpen(MONOPOLY));
}

test("the figure walks as far as the die says, and the window refuses taps until it's there", async () => {
  await open();
  const dice = held(DIE);
  await until(() => tryTap("掷一次"));
  await until(() => part("dice_eff").active);
  await until(() => (tap(part("use_ten_btn")), game.notices.length));
  tap(part("btn_close"));
  const refusal = "当前正在行进中，不可操作";
  expect([game.notices[0], game.notices.at(-1), UIMgr.Ins.isOpen("ActEntranceView")]).toEqual([refusal, refusal, true]);
  await until(() => data()!.walked);
  const { id, steps } = data()!;
  expect([[id], dice - held(DIE)]).toEqual([steps, 1]);
});

test("a throw whose new data don't come keeps nobody in the window", async () => {
  await open();
  omitInfo();
  vi.spyOn(ActivityModule.Ins, "setData").mockReturnValue();
  const operated = vi.spyOn(ActivityModule.Ins, "onOperated");
  await until(() => tryTap("掷一次"));
  await until(() => operated.mock.calls.length);
  await until(() => (tap(part("btn_close")), !UIMgr.Ins.isOpen("ActEntranceView")));
});

test("who leaves midway has the reward, and can throw again; so does who loses the answer", async () => {
  await open();
  await until(() => tryTap("掷十次"));
  const { x } = part("role");
  await until(() => part("role").x !== x);
  UIMgr.Ins.close("ActEntranceView", true);
  await until(() => UIMgr.Ins.isOpenAndShowed("CommonRewardView"));
  UIMgr.Ins.close("CommonRewardView", true);
  await until(() => WalletModule.Ins.getCurrency(1) === game.demo.holdings.money[1]);
  expect(data()!.walked).toBe(own().walked);
  await open();
  const dice = held(DIE);
  game.server.world.faults.cut = { after: 0, times: 1, of: DoCommonOperationR_Activity_S2C };
  await until(() => tryTap("掷一次"));
  await until(() => data()!.steps.length === 1);
  expect(dice - held(DIE)).toBe(1);
});

test("who throws again after the time limit pays once, and sees the first throw", async () => {
  await open();
  const dice = held(DIE);
  const letThrough = holdAnswers();
  await until(() => tryTap("掷一次"));
  const asked = SocketMgr.Ins.pendingRequests.at(-1)!;
  await until(() => asked.outcome === Outcome.Timeout);
  await until(() => tryTap("掷一次") && SocketMgr.Ins.pendingRequests.length);
  letThrough();
  await until(() => part("dice_eff").active);
  await until(() => data()!.walked);
  expect([dice - held(DIE), own().steps]).toEqual([1, data()!.steps]);
});

test.each([false, true])("the figure sets out from its place also where only new data tell of a throw", async (isLast) => {
  omitInfo(isLast);
  await open();
  await until(() => part("role"));
  const { x, y } = part("role");
  await until(() => tryTap("掷一次"));
  await until(() => part("dice_eff").active);
  expect(part("role")).toMatchObject({ x, y });
  await closeReward();
});

test("the figure walks also where a server only tells its new place", async () => {
  omitInfo();
  const { Ins } = ActivityModule;
  const { setData } = Ins;
  vi.spyOn(Ins, "setData").mockImplementation((code, { id }: DiceData) => setData.call(Ins, code, { id }));
  await open();
  await until(() => tryTap("掷一次"));
  await until(() => part("dice_eff").active);
  await closeReward();
  expect(data()).toMatchObject({ id: own().id, steps: [] });
});

test("each time around pays once", async () => {
  const { length } = ActVIew343Config.ywly_bg_ywly!.posArr;
  Object.assign(own(), { walked: 2 * length + 3, id: 3 });
  const sausages = held(SAUSAGE);
  expect(await ask({ code: 1 })).toBe(Outcome.Reply);
  expect(held(SAUSAGE) - sausages).toBe(2);
  for (const args of [{ code: 1 }, { times: 11 }, { times: "1" }]) expect(await ask(args)).toBe(Outcome.Refused);
});

test("a board that the client doesn't know is empty", async () => {
  const info = ActivityModule.Ins.getInfo(MONOPOLY)!;
  const config = [...(info.config as unknown[]).slice(0, -1), "new_board"];
  ActivityModule.Ins.updateInfo({ ...info, config: JSON.stringify(config) });
  await open();
  await until(() => tryTap("掷一次"));
  await until(() => data()!.walked);
  expect([part("role").active, part("start_point").x, part("reward_show_layer").children.length]).toEqual([false, 0, 0]);
});

test("a page that opens before its data have come shows what it costs as soon as they do", async () => {
  const known = data();
  ActivityModule.Ins["datas"].delete(MONOPOLY);
  await open();
  const bar = part("_resourceBar").getComponent(ResourceBarComponent)!;
  await until(() => bar.data);
  const amounts = bar.data.data.length;
  ActivityModule.Ins.setData(MONOPOLY, known);
  expect(bar.data.data.length).toBe(amounts + 1);
});
