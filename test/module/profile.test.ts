import { expect, test } from "vitest";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { FrameProxy } from "@/proxy/proxy/FrameProxy";
import { PlayerInfoProxy } from "@/proxy/proxy/PlayerInfoProxy";
import { UIMgr } from "@/core/manager/UIMgr";
import { avatarChoices, frameChoices } from "@/module/player/avatars";
import { PlayerModule } from "@/module/player/PlayerModule";
import { until } from "../support/client";
import { startGame } from "../support/game";

const own = () => PlayerModule.Ins.playerInfo!;

startGame("demo");

test("a player wears the heads that he owns, and no others", async () => {
  const [mine] = avatarChoices().filter(({ isGet, isUsed }) => isGet && !isUsed);
  const locked = avatarChoices().find(({ isGet }) => !isGet)!;
  for (const avatar of [mine!.picture, locked.picture, "https://example.org/a.png"]) {
    const asked = PlayerInfoProxy.Ins.ChangeAvatarRequest({ type: Entity.EEntityTypeHero, avatar });
    await new Promise<void>((done) => asked.ended(() => done()));
  }
  await until(() => own().avatar === mine!.picture);
  await new Promise<void>((done) => PlayerInfoProxy.Ins.GetPlayerInfoRequest([() => done()]));
  expect(own().avatar).toBe(mine!.picture);
});

test("a frame is paid for, worn and taken off; gifts can't be bought", async () => {
  const [frame] = frameChoices().filter(({ isCanAct }) => isCanAct);
  const gift = frameChoices().find(({ code }) => code === 8)!;
  expect(gift.isCanAct).toBe(false);
  FrameProxy.Ins.ActivateFrameRequest({ frameId: frame!.code });
  await until(() => frameChoices().some(({ code, isGet }) => code === frame!.code && isGet));
  UIMgr.Ins.close("CommonRewardView", true);
  for (const code of [frame!.code, 0]) {
    PlayerInfoProxy.Ins.ChangeFrameRequest({ code });
    await until(() => own().frame === (code ? String(code) : ""));
  }
});
