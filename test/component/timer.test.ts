import { expect, test, vi } from "vitest";
import { TimerComponent } from "@/component/ui/TimerComponent";
import { TimerManager } from "@/core/manager/TimerManager";
import { GameLabel } from "@/extension/game/GameLabel";
import { show, step } from "../support/scene";

test("a countdown that comes back into view tells the present time", () => {
  let now = 1000;
  vi.spyOn(TimerManager.Ins, "getServerTime").mockImplementation(() => now);
  const node = show({ children: { time: { GameLabel: {}, TimerComponent: {} } } }).find("time")!;
  node.getComponent(TimerComponent)!.setLeftTime(90);
  step();
  node.active = false;
  step();
  now += 60;
  node.active = true;
  step();
  expect(node.getComponent(GameLabel)!.string).toBe("00:00:30");
});

test("a countdown whose end begins it anew within its last second ends again a second later", () => {
  const ended = vi.fn(() => timer.setLeftTime(0, ended));
  const timer = show({ children: { time: { GameLabel: {}, TimerComponent: {} } } }).find("time")!.getComponent(TimerComponent)!;
  step();
  ended();
  expect(ended).toHaveBeenCalledTimes(2);
  step(1.1);
  expect(ended).toHaveBeenCalledTimes(3);
});
