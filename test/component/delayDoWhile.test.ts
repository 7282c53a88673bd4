import { expect, test } from "vitest";
import { ComponentEventHandlerEvent as Event, DelayDoWhileComponent } from "@/component/ui/DelayDoWhileComponent";
import { show, step } from "../support/scene";

test("something is done after a delay, and again until it's enough", () => {
  const scene = show({ children: { act: { DelayDoWhileComponent: { delay: 2, interval: 1 } } } });
  const times = scene.find("act")!.getComponent(DelayDoWhileComponent)!;
  const told: string[] = [];
  for (const event of [Event.Event1, Event.Event2]) times.addListener(event, () => told.push(Event[event]));
  let left = 3;
  times.run(() => --left > 0);
  step(1.9);
  expect(left).toBe(3);
  for (let i = 0; i < 6; i++) step(1);
  expect([left, told]).toEqual([0, ["Event1", "Event1", "Event1", "Event2"]]);
});
