import { afterEach, beforeEach, expect, test, vi } from "vitest";
import "@/screens";
import { AvatarLO } from "@/config/hero";
import { StorySubLO } from "@/config/battle";
import { UIMgr } from "@/core/manager/UIMgr";
import { Stage } from "@/engine/Stage";
import { GameLabel } from "@/extension/game/GameLabel";
import { UILayerType } from "@/extension/view/ViewEnums";
import { CommonEffectUtils } from "@/module/common/effects/CommonEffectUtils";
import { StoryDialogue, StoryOption } from "@/module/story/StoryDialogue";
import { StoryHUD } from "@/module/story/StoryHUD";
import { StoryMgr, StoryMgrEventType } from "@/module/story/StoryMgr";
import { NodeEvent } from "@/engine/Node";
import { triggerOn } from "../support/game";
import { startViews } from "../support/views";
import { fillTable } from "../support/tables";
import { onScreen, until } from "../support/client";
import { tap } from "../support/scene";

const ended = vi.fn();
const WOLF = 2201;

beforeEach(() => {
  startViews();
  fillTable(AvatarLO, [{ code: 1001, name: "Shiba", model: "1001", size: 62 }, { code: WOLF, name: "Wolf", model: "2201", size: 78 }]);
  fillTable(StorySubLO, Array.from({ length: 20 }, (_, i) => ({ id: 1001 + i, content: `line ${i + 1}` })));
  ended.mockClear();
  StoryMgr.Ins.addListener(StoryMgrEventType.StoryEnd, (_event, args) => ended(...args));
});
afterEach(() => UIMgr.Ins.dispose());

test("a scene goes on by taps, from its first line to its end", async () => {
  StoryMgr.Ins.playStory(1);
  expect(StoryMgr.Ins.isStroyPlaying()).toBe(true);
  await until(() => UIMgr.Ins.isOpen("StoryView"));
  const dialogue = (): StoryDialogue | null | undefined => UIMgr.Ins.getView("StoryView")?.root?.getComponentInChildren(StoryDialogue);
  const said = new Set<string>();
  await until(() => {
    const box = dialogue()?.node;
    const label = box?.find("lb_content")?.getComponent(GameLabel);
    if (label?.string) said.add(label.string);
    box?.find("masker")?.emit(NodeEvent.TouchEnd);
    const answer = box?.find("options")?.getComponentInChildren(StoryOption);
    if (answer) tap(answer.node);
    return !StoryMgr.Ins.isStroyPlaying();
  });
  expect(said).toContain("line 2");
  expect(ended.mock.calls).toEqual([[1]]);
});

test("who has fallen lies there while the others talk about it", async () => {
  StoryMgr.Ins.playStory(3);
  await onScreen("StoryView");
  const { root } = UIMgr.Ins.getView("StoryView")!;
  await until(() => root.getComponentInChildren(StoryDialogue)?.ui.box.active);
  const wolf = root.getComponentInChildren(StoryHUD)!.getRole(WOLF)!;
  expect([wolf.isLoaded, wolf.action]).toEqual([true, "siwang"]);
});

test("a scene whose screen is closed is over", async () => {
  StoryMgr.Ins.playStory(1);
  await onScreen("StoryView");
  UIMgr.Ins.closeAllViewAndPanel();
  expect([StoryMgr.Ins.isStroyPlaying(), ended.mock.calls]).toEqual([false, [[1]]]);
});

test("a scene that doesn't exist ends at once, and one that is stopped ends once", async () => {
  StoryMgr.Ins.playStory(99);
  await until(() => ended.mock.calls.length);
  StoryMgr.Ins.playStory(1);
  StoryMgr.Ins.stop();
  StoryMgr.Ins.stop();
  for (let i = 0; i < 5; i++) Stage.Ins.step(0.1);
  expect([ended.mock.calls, UIMgr.Ins.isOpen("StoryView")]).toEqual([[[99], [1]], false]);
});

test("a scene opened by its screen's name plays, and can be skipped; celebrations wait for its end", async () => {
  UIMgr.Ins.open("StoryView", UILayerType.Tooltip, { id: 1 });
  await onScreen("StoryView");
  CommonEffectUtils.playFightUpEffect(1, 2);
  await until(() => UIMgr.Ins.getView("StoryView")!.root.getComponentInChildren(StoryDialogue));
  expect(UIMgr.Ins.isOpen("CommonEffectView")).toBe(false);
  triggerOn("StoryView", "btn_skip");
  await until(() => !UIMgr.Ins.isOpen("StoryView"));
  await until(() => UIMgr.Ins.isOpen("CommonEffectView"));
});
