import { expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { PlayerModule } from "@/module/player/PlayerModule";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { TestProxy } from "@/proxy/proxy/TestProxy";
import { onScreen, until } from "../../support/client";
import { startGame, touch } from "../../support/game";
import { openScreen } from "../../support/screens";

startGame("demo", () => ActivityModule.Ins.getData(Act.TriggerGifts), ({ world: { demo } }) => Object.assign(demo.holdings, { level: 39 }));

test("a gift that a new level sets off waits until the player has left what he uses", async () => {
  await openScreen("MailMainPanel", until);
  const gifts = (): unknown => ActivityModule.Ins.getData(Act.TriggerGifts);
  const before = gifts();
  TestProxy.Ins.addExpRequest({ code: 1, num: 1e6 });
  await until(() => PlayerModule.Ins.playerInfo!.level! > 39 || UIMgr.Ins.isOpen("CommonRewardView"));
  UIMgr.Ins.close("CommonRewardView", true);
  await until(() => gifts() !== before);
  expect(UIMgr.Ins.isOpen("ActView90")).toBe(false);
  await touch("btn_close");
  await onScreen("ActView90");
});
