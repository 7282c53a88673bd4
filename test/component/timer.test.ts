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
