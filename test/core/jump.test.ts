import { beforeEach, expect, test, vi } from "vitest";
import { JumpMgr, jumpPorts } from "@/core/manager/JumpMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { BaseView } from "@/core/view/BaseView";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { LogMgr } from "@/extension/log/LogMgr";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";

@RefClass
class KennelView extends BaseView {}
RefClass(class GMKennelView extends BaseView {});
RefClass(class KennelVo {});

let steps: unknown[];

beforeEach(() => {
  steps = [];
  LogMgr.sink = (_level, values) => steps.push(values.at(-1));
  UIMgr.Ins.open = ((view: { name: string }, _layer: number, data: unknown) => steps.push(["open", view.name, data])) as never;
  UIMgr.Ins.closeAllViewAndPanel = () => void steps.push("close all");
  vi.spyOn(jumpPorts, "openActivity").mockImplementation((code) => void steps.push(["activity", code]));
});

test("a feature id leads where its controller says, to a view with the data or into a function", () => {
  const jump = JumpMgr.Ins;
  const toBag = () => steps.push("bag");
  jump.addModuleJumpConfig(Feature.Bag, toBag);
  jump.addModuleJumpConfig(Feature.Mail, KennelView);
  jump.addModuleJumpConfig(Feature.Chat, "KennelView");
  const activity = 100000 + 5001;
  const told = [Feature.Bag, Feature.Mail, Feature.Chat, Feature.Shop, activity, 0].map((id) => jump.jumpTo(id, "data"));
  expect(told).toEqual([true, true, true, false, false, false]);
  const opened = ["open", "KennelView", "data"];
  expect(steps).toEqual(["close all", "bag", opened, opened, "模块3000跳转配置不存在", ["activity", 5001]]);

  steps = [];
  jump.addModuleJumpConfig(Feature.Bag, KennelView);
  jump.remoModuleJumpConfig(Feature.Bag, KennelView);
  expect([steps, jump.getModuleJumpConfig(Feature.Bag)]).toEqual([["模块1001跳转配置已存在"], toBag]);
  jump.remoModuleJumpConfig(Feature.Bag, toBag);
  expect(jump.jumpTo(Feature.Bag)).toBe(false);
});

test("a text opens views only, and none of the console's", () => {
  const texts = ["KennelView", "KennelVo", "GMKennelView", "Nobody", ""];
  expect(texts.map((text) => JumpMgr.Ins.jumpTo(text))).toEqual([true, false, false, false, false]);
  expect(steps).toContainEqual(["open", "KennelView", undefined]);
  expect(steps).toHaveLength(4);
});
