import { expect, test, vi } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { EditBox } from "@/engine/components/EditBox";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { http } from "@/platform/http";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { bindByPlatform, sendCode } from "../../../server/web/phones";
import { until } from "../../support/client";
import { closeReward, startGame, waitAndTap } from "../../support/game";
import { openScreen } from "../../support/screens";

const game = startGame("demo", () => ActivityModule.Ins.getData(Act.UserNameRecharge));

test("a gift code pays once, however it is spaced, and the next one has to wait", async () => {
  await openScreen("ActView14", until);
  const type = async (code: string): Promise<unknown> => {
    const before = game.notices.length;
    UIMgr.Ins.getView("ActView14")!.root.getComponentInChildren(EditBox)!.string = code;
    await waitAndTap("btn_ope");
    await until(() => game.notices.length > before);
    return game.notices.at(-1);
  };
  expect(await type("woof 666")).toBe("兑换成功");
  await closeReward();
  expect(await type("BONE888")).toBe("请求中，请稍后再试");
  const reopen = async (): Promise<void> => {
    UIMgr.Ins.close("ActView14", true);
    await openScreen("ActView14", until);
  };
  await reopen();
  expect(await type("WOOF666")).toBe("已兑换过该兑换码");
  await reopen();
  const { get } = http;
  const losing = vi.spyOn(http, "get").mockImplementation(async (address) => {
    await get(address);
    throw new Error("the answer is lost");
  });
  expect(await type("BONE888")).toBe("服务器没有回应，请检查网络");
  await closeReward();
  losing.mockRestore();
  await reopen();
  expect(await type("BONE888")).toBe("已兑换过该兑换码");
  await reopen();
  http.use(async () => ({ status: 200, text: "<html>closed for today" }));
  expect(await type("WOOF666")).toBe("兑换失败");
});

test("the reward for a bound account is there once the server knows of it", async () => {
  const { demo, server: { world } } = game;
  const claim = async (): Promise<void> => {
    const asked = ActivityModule.Ins.getCommonReward({ code: Act.UserNameRecharge, jsonArgs: '{"code":1}' });
    await until(() => asked.outcome !== undefined);
  };
  await claim();
  expect(ActivityModule.Ins.getData(Act.UserNameRecharge).targeted).toEqual([]);
  const phone = "13800000000";
  const code = sendCode(world, phone)!;
  expect([bindByPlatform(world, demo, phone, "0"), bindByPlatform(world, demo, phone, code)]).toEqual([false, true]);
  await closeReward();
  // The platform answers the command itself.
  vi.spyOn(SDKMgr.Ins.sdk, "cmd").mockImplementation((_command, done) => done?.({ result: "success" }));
  ActivityModule.Ins.openViewByCode(Act.UserNameRecharge);
  await waitAndTap("前往绑定");
  await waitAndTap("领取奖励");
  await closeReward();
  await until(() => ActivityModule.Ins.getData(Act.UserNameRecharge).targeted.length);
});
