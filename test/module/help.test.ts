import { readdirSync, readFileSync } from "node:fs";
import { beforeEach, expect, test, vi } from "vitest";
import type { HelpButtonComponent } from "@/component/ui/HelpButtonComponent";
import { ModuleHelpLO } from "@/config/system";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { CommonRulerHelperView } from "@/module/common/CommonRulerHelperView";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { rows } from "../../server/tables";
import { onScreen } from "../support/client";
import { startViews } from "../support/views";

let view: CommonRulerHelperView;
beforeEach(async () => {
  startViews();
  view = UIMgr.Ins.open(CommonRulerHelperView, UILayerType.Tooltip, { content: "始" });
  await onScreen(CommonRulerHelperView);
});

test.each([
  ["甲\n乙", [["甲", "乙"]]],
  ["<@title>甲\n一\n二\n<@title>乙", [["甲", "一\n二"], ["乙", ""]]],
  ["<@title>\n只有正文", [["", "只有正文"]]],
  ["", []],
])("the rules %j are split into sections", (text, sections) => {
  view.updateContent(text);
  expect(view.ui.list.dataProvider.map(({ title, content }) => [title, content])).toEqual(sections);
});

test("every help button has its rules", () => {
  const files = readdirSync("assets", { recursive: true, encoding: "utf8" }).filter((path) => path.endsWith(".json"));
  const buttons = files.flatMap((path) => [...readFileSync(`assets/${path}`, "utf8").matchAll(/"HelpButtonComponent": ({[^}]*})/g)]);
  const ids = buttons.map(([, text]) => {
    const { module = "Zero", moduleId = Feature[module] } = JSON.parse(text!) as Partial<HelpButtonComponent>;
    return moduleId;
  });
  expect(ids.length).toBeGreaterThan(10);
  expect(ids.filter((id) => id && !rows(ModuleHelpLO).has(id))).toEqual([]);
});

test("a feature without rules says so and leaves what is shown", () => {
  const told = vi.spyOn(PopMgr.Ins, "show").mockReturnValue();
  view.updateView({ moduleId: 7 });
  expect([told.mock.calls, view.ui.list.dataProvider.length]).toEqual([[["找不到对应说明配置"]], 1]);
});
