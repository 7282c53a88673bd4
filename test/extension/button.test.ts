import { expect, test, vi } from "vitest";
import { Phase, Stage } from "@/engine/Stage";
import { TouchDispatcher } from "@/engine/Touch";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { LongTouchButtonComponent, LongTouchEventType } from "@/extension/components/LongTouchButtonComponent";
import { GameButton } from "@/extension/game/GameButton";
import { UpdateMgr } from "@/extension/update/UpdateMgr";
import { at, finger, show, step } from "../support/scene";

const FAR = 200;

/**
 * Returns what a button tells during these moves. Of the finger: down, out, in, up, cancel (the system ends the touch), steal (a list
 * takes it), lose (it's gone without an event, and another one goes on). Of the button: slide (away), renew (off and on again).
 */
function play(moves: string, set: object = {}): string[] {
  const btn = { size: [100, 100], scale: 2, GameButton: {} };
  const scene = show({ children: { list: { size: [600, 600], oneFinger: true, children: { btn } } } });
  const button = Object.assign(scene.find("btn")!.getComponent(GameButton)!, set);
  const told: string[] = [];
  for (const event of [BtnEventType.OnTouchStart, BtnEventType.OnTouchEnd, BtnEventType.OnTouchTap, BtnEventType.OnTouchReleaseOutSide]) {
    button.addListener(event, () => told.push(BtnEventType[event].slice(7)));
  }
  vi.spyOn(AudioMgr.Ins, "playSound").mockImplementation((name) => void told.push(name));
  vi.spyOn(AudioMgr.Ins, "vibrateShort").mockImplementation(() => void told.push("shake"));
  let one = finger();
  let point = at(button.node);
  for (const move of moves.split(" ")) {
    if (move === "out" || move === "in") one.move((point = at(button.node, move === "out" ? FAR : 0)));
    else if (move === "slide") button.node.x += FAR;
    else if (move === "renew") for (const active of [false, true]) button.node.active = active;
    else if (move === "steal") TouchDispatcher.Ins.steal(0, scene.find("list")!);
    else if (move === "lose") one = finger(1, true);
    else if (move === "cancel") TouchDispatcher.Ins.input("cancel", point.x, point.y);
    else one[move as "down" | "up"](point);
    step(0.2);
    if (move === "down") expect(button.node.scale).toBeCloseTo(2 * button.Scale);
  }
  expect(button.node.scale).toBe(2);
  return told;
}

test.each<[moves: string, told: string, set?: object]>([
  ["down up", "Start End click Tap", { ClickSound: "click" }],
  ["down out in up", "press Start End Tap shake", { ClickSound: "", PressSound: "press", shakeEnable: true }],
  ["down out up", "Start ReleaseOutSide"],
  ["down slide up", "Start End Tap", { ClickSound: "" }],
  ["down renew up", "Start End Tap", { ClickSound: "" }],
  ["down cancel", "Start Tap", { ClickSound: "" }],
  ["down steal up", "Start"],
  ["down lose down up", "Start Start End Tap", { ClickSound: "" }],
  ["down up", "Start End", { blockClickEvent: true }],
])("%s tells %s", (moves, told, set) => {
  expect(play(moves, set).join(" ")).toBe(told);
});

test("a button that its own tap hides comes back in full size", () => {
  const node = show({ children: { btn: { size: [100, 100], GameButton: {} } } }).find("btn")!;
  node.getComponent(GameButton)!.addListener(BtnEventType.OnTouchTap, () => (node.active = false));
  const one = finger();
  one.down(at(node));
  step(0.2);
  one.up(at(node));
  node.active = true;
  expect(node.scale).toBe(1);
});

test("a held button tells again and again until it is let go or a list takes the touch", () => {
  Stage.Ins.on(Phase.Update, (dt) => UpdateMgr.Ins.onUpdate(dt));
  const scene = show({
    children: { list: { size: [600, 600], children: { btn: { size: [100, 100], GameButton: {}, LongTouchButtonComponent: {} } } } },
  });
  const long = scene.find("btn")!.getComponent(LongTouchButtonComponent)!;
  const { OnLongTouchStart: START, OnTouching: HELD } = LongTouchEventType;
  const told: number[] = [];
  for (const event of [START, HELD]) long.addListener(event, () => told.push(event));
  const one = finger();
  const hold = (seconds: number, end: () => void): number[] => {
    one.down(at(long.node));
    step(seconds);
    end();
    step(1);
    return told.splice(0);
  };
  expect(hold(0.2, () => one.up(at(long.node)))).toEqual([]);
  expect(hold(0.75, () => one.up(at(long.node)))).toEqual([START, HELD, HELD, HELD]);
  expect(hold(0.55, () => TouchDispatcher.Ins.steal(0, scene.find("list")!))).toEqual([START, HELD]);
});
