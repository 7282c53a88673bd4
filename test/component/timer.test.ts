import { expect, test, vi } from "vitest";
import { followSeason } from "@/component/ui/followSeason";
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

test("a countdown that restarts at its end with no time left ends again a second later, then less and less often", () => {
  const ended = vi.fn(() => timer.setLeftTime(0, ended));
  const timer = show({ children: { time: { GameLabel: {}, TimerComponent: {} } } }).find("time")!.getComponent(TimerComponent)!;
  step();
  ended();
  expect(ended).toHaveBeenCalledTimes(2);
  step(1.1);
  expect(ended).toHaveBeenCalledTimes(3);
  step(60);
  expect(ended.mock.calls.length).toBeLessThan(20);
});

test("what counts down to a season's end goes on with the next one's beginning", () => {
  let now = 1000;
  vi.spyOn(TimerManager.Ins, "getServerTime").mockImplementation(() => now);
  const timer = show({ children: { time: { GameLabel: {}, TimerComponent: {} } } }).find("time")!.getComponent(TimerComponent)!;
  // Two seconds each, by turns.
  followSeason(timer, () => ({ isOpen: now % 4 < 2, remainingSeconds: 2 - (now % 2) }));
  const texts = Array.from({ length: 5 }, () => {
    now++;
    step(1);
    return timer.getComponent(GameLabel)!.string;
  });
  expect(texts).toEqual(["赛季结束：1秒", "赛季开始：2秒", "赛季开始：1秒", "赛季结束：2秒", "赛季结束：1秒"]);
});
