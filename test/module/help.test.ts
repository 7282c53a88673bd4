import { beforeEach, expect, test, vi } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { CommonRulerHelperView } from "@/module/common/CommonRulerHelperView";
import { until } from "../support/client";
import { startViews } from "../support/views";

let view: CommonRulerHelperView;
beforeEach(async () => {
  startViews();
  view = UIMgr.Ins.open(CommonRulerHelperView, UILayerType.Tooltip, { content: "始" });
  await until(() => UIMgr.Ins.isOpenAndShowed(CommonRulerHelperView));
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

test("a feature without rules says so and leaves what is shown", () => {
  const told = vi.spyOn(PopMgr.Ins, "show").mockReturnValue();
  view.updateView({ moduleId: 7 });
  expect([told.mock.calls, view.ui.list.dataProvider.length]).toEqual([[["找不到对应说明配置"]], 1]);
});
