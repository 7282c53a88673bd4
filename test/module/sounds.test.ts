import { expect, test, vi } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { until } from "../support/client";
import { settled, startGame } from "../support/game";
import { step } from "../support/scene";
import { openScreen } from "../support/screens";
import { tryTap } from "../support/walk";

startGame("demo");

test.each([
  ["BagView", "btn_close", "Close_View"],
  ["MailMainPanel", "btn_close", "Close_View"],
  ["CrystalTurntableMainView", "btn_ope", "UI_OpenBox"],
])("in %s, a tap on %s is heard only by what it does", async (screen, button, sound) => {
  await openScreen(screen, until);
  await settled();
  const sounds = vi.spyOn(AudioMgr.Ins, "playSound");
  // The battle goes on beneath.
  const heard = (): string[] => sounds.mock.calls.map(([name]) => name).filter((name) => !name.startsWith("Battle_"));
  expect(tryTap(button)).toBe(true);
  await until(() => heard().length);
  step(0.3);
  expect(heard()).toEqual([sound]);
  UIMgr.Ins.close(screen, true);
});
