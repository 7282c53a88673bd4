import { expect, test, vi } from "vitest";
import { AgentConfig } from "@/core/agent/AgentConfig";
import { AgentEventType } from "@/core/agent/AgentEventType";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { NodeEvent } from "@/engine/Node";
import { SkeletonData } from "@/engine/skeleton/SkeletonData";
import { Stage } from "@/engine/Stage";
import { GameSpine } from "@/extension/game/GameSpine";
import { UpdateMgr } from "@/extension/update/UpdateMgr";
import { BackGroundView } from "@/module/login/BackGroundView";
import { TouchEffectView } from "@/module/login/TouchEffectView";
import { host } from "@/platform/host";
import { at, finger, show, step } from "../support/scene";

test("taps reach the game through the touch layer, which plays its effects where a zone wants them", () => {
  const scene = show({
    size: [720, 1280],
    children: {
      game: { size: [720, 1280] },
      TouchEffectView: {
        size: [720, 1280],
        GameButton: { Scale: 1 },
        children: { effects: { TouchEffect: { gp_effect: { $prefab: "gp_effect" } } } },
      },
    },
    templates: { gp_effect: { active: false, GameSpine: {} } },
  });
  const tapped = vi.fn();
  scene.find("game")!.on(NodeEvent.TouchStart, tapped);
  const view = new TouchEffectView();
  view.setRoot(scene.find("TouchEffectView")!);
  view.addEvents();
  const effects = (): GameSpine[] => view.root.getComponentsInChildren(GameSpine);
  const point = at(scene, 100, 50);
  finger().down(point);
  expect([tapped.mock.calls.length, effects().length]).toEqual([1, 0]);

  vi.spyOn(ZoneUtils.Ins, "area", "get").mockReturnValue("EN" as never);
  finger(1).down(point);
  finger(2).down(point);
  expect([tapped.mock.calls.length, effects().length, effects()[0]!.node.x]).toEqual([3, 2, 100]);

  for (const effect of effects()) {
    effect.skeletonData = new SkeletonData();
    effect.setAnimation(0, "effect");
  }
  step(2);
  expect(effects().map(({ node }) => node.active)).toEqual([false, false]);
  finger(3).down(point);
  expect(effects().map(({ node }) => node.active)).toEqual([true, false]);
});

test("a desktop browser is offered the client a little after the last configuration has come", () => {
  const scene = show({
    size: [720, 1280],
    children: {
      install_exe_gp: {
        active: false,
        SideRoom: { least: 290 },
        children: { install_exe_btn: { size: [100, 50], CommonButtonComponent: {} } },
      },
    },
  });
  vi.spyOn(SDKMgr.Ins, "getPerformConfig").mockReturnValue(1);
  const view = new BackGroundView();
  view.setRoot(scene);
  view.addEvents();
  const { install_exe_gp, install_exe_btn } = view.ui;
  const configured = (userAgent: string): void => {
    host.use({ userAgent });
    AgentMgr.Ins.dispatchEvent(AgentEventType.AgentConfigAllLoadDone);
  };
  const run = (seconds: number): void => {
    for (let time = 0; time < seconds; time += 0.1) {
      UpdateMgr.Ins.onUpdate(0.1);
      step(0.1);
    }
  };
  configured("Windows");
  run(1.5);
  configured("Windows");
  run(1.5);
  expect(install_exe_gp.active).toBe(false);
  run(1);
  const { y } = install_exe_btn.node;
  run(0.5);
  expect([install_exe_gp.active, install_exe_btn.node.y > y]).toEqual([true, true]);
  // Elsewhere the store has it, which this page doesn't name.
  for (const system of ["Macintosh", "iPhone"]) {
    configured(system);
    run(3);
    expect(install_exe_gp.active).toBe(false);
  }

  // A page that brought its configuration along had it before the view stood.
  view.unbind();
  host.use({ userAgent: "Windows" });
  AgentConfig.Ins.loadAgentSucc = true;
  view.addEvents();
  run(2.5);
  // It stands beside the game, never over it.
  const seen = [200, 300].map((side) => {
    Stage.Ins.resize(720, 1280, 0, 0, side);
    step();
    return install_exe_btn.node.activeInHierarchy;
  });
  expect(seen).toEqual([false, true]);
});
