import { expect, test } from "vitest";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameButton } from "@/extension/game/GameButton";
import { at, finger, show, step } from "../support/scene";

test("of nested buttons the inner one is pressed alone, unless it is switched off", () => {
  const scene = show({ children: { card: { size: [300, 100], GameButton: {}, children: { claim: { size: [80, 80], GameButton: {} } } } } });
  const [card, claim] = ["card", "claim"].map((name) => scene.find(name)!.getComponent(GameButton)!) as [GameButton, GameButton];
  const taps: string[] = [];
  for (const one of [card, claim]) one.addListener(BtnEventType.OnTouchTap, () => taps.push(one.node.name));
  const press = (): boolean[] => {
    const one = finger();
    one.down(at(claim.node));
    step(0.2);
    const pressed = [card, claim].map(({ node }) => node.scale < 1);
    one.up(at(claim.node));
    step(0.2);
    return pressed;
  };
  expect([press(), taps.splice(0)]).toEqual([[false, true], ["claim"]]);
  claim.enabled = false;
  expect([press(), taps]).toEqual([[true, false], ["card"]]);
});

test("what lies behind a button hears no tap on it while it's off, only once it's gone", () => {
  const size = [100, 100];
  const scene = show({ children: { behind: { size, GameButton: {} }, front: { size, GameButton: { enabled: false } } } });
  const [behind, front] = ["behind", "front"].map((name) => scene.find(name)!.getComponent(GameButton)!) as [GameButton, GameButton];
  let taps = 0;
  behind.addListener(BtnEventType.OnTouchTap, () => taps++);
  const tap = (): number => {
    const one = finger();
    one.down(at(behind.node));
    one.up(at(behind.node));
    return taps;
  };
  expect(tap()).toBe(0);
  front.destroy();
  expect(tap()).toBe(1);
});
