import { expect, test, vi } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { PlayerModule } from "@/module/player/PlayerModule";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { ActivityProxy } from "@/proxy/proxy/ActivityProxy";
import { TestProxy } from "@/proxy/proxy/TestProxy";
import { onScreen, until } from "../../support/client";
import { startGame, waitAndTap } from "../../support/game";
import { openScreen } from "../../support/screens";

const game = startGame("demo", () => ActivityModule.Ins.getData(Act.TriggerGifts), ({ world: { demo } }) => {
  Object.assign(demo.holdings, { level: 39 });
  for (const hero of demo.holdings.heroes) Object.assign(hero, { level: Math.min(hero.level, 49) });
});

async function raisePlayer(): Promise<void> {
  TestProxy.Ins.addExpRequest({ code: 1, num: 1e6 });
  await until(() => PlayerModule.Ins.playerInfo!.level! > 39 || UIMgr.Ins.isOpen("CommonRewardView"));
  UIMgr.Ins.close("CommonRewardView", true);
}

function raiseDog(): void {
  Object.assign(game.demo.holdings.heroes[0]!, { level: 50 });
  ActivityProxy.Ins.GetCommonActivityInfoListRequest({ codes: [Act.TriggerGifts] });
}

test.each([["a new level", raisePlayer], ["a dog's new level, without any reward,", raiseDog]])(
  "a gift that %s sets off waits until the player has left what he uses",
  async (_, raise) => {
    await openScreen("MailMainPanel", until);
    const gifts = (): unknown => ActivityModule.Ins.getData(Act.TriggerGifts);
    const before = gifts();
    await raise();
    await until(() => gifts() !== before);
    expect(UIMgr.Ins.isOpen("ActView90")).toBe(false);
    await waitAndTap("btn_close");
    await onScreen("ActView90");
  },
);

test("a gift that the player has looked at by himself doesn't open once more", async () => {
  await openScreen("MailMainPanel", until);
  const gifts = (): unknown => ActivityModule.Ins.getData(Act.TriggerGifts);
  const before = gifts();
  raiseDog();
  await until(() => gifts() !== before);
  ActivityModule.Ins.openViewByCode(Act.TriggerGifts);
  await onScreen("ActView90");
  const comes = vi.spyOn(UIMgr.Ins, "openUnasked");
  UIMgr.Ins.close("ActView90", true);
  await waitAndTap("btn_close");
  await until(() => comes.mock.calls.length);
  await until(() => !UIMgr.Ins.willOpen("ActView90"));
  expect(UIMgr.Ins.isOpen("ActView90")).toBe(false);
});
