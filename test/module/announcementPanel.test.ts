import { expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { AnnouncementPanel, AnnouncementPanelItem } from "@/module/common/AnnouncementPanel";
import { AnnouncementPanelType, CommonModule } from "@/module/common/CommonModule";
import { onScreen } from "../support/client";
import { step, tap } from "../support/scene";
import { startViews } from "../support/views";

test("a part of an announcement slides open as it slides shut", async () => {
  startViews();
  const type = AnnouncementPanelType.Game;
  CommonModule.Ins.announcements[type] = { editTime: 1, titles: ["新"], imgs: [], contents: ["一<br/>二"], cacheTime: 0 };
  const panel = UIMgr.Ins.open(AnnouncementPanel, UILayerType.View, { type });
  await onScreen(AnnouncementPanel);
  const { btn_dropDown, container, lb_content } = panel.root.getComponentInChildren(AnnouncementPanelItem)!.ui;
  const slide = (): [number, number, boolean] => {
    tap(btn_dropDown.node);
    step(0.15);
    const middle = lb_content.node.y;
    step(0.3);
    return [middle, lb_content.node.y, container.active];
  };
  const [closing, closed] = slide();
  expect([closing > 0, closing < closed, container.active]).toEqual([true, true, false]);
  const [opening, open, isShown] = slide();
  expect([opening > 0, open, isShown]).toEqual([true, 0, true]);
});
