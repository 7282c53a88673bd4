import { expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { PageGuest } from "@/module/activity/PageGuest";
import { onScreen, until } from "../../support/client";
import { startGame } from "../../support/game";

const [FEW, MANY, ABOVE_BUTTONS] = [11, 4, 19010];
startGame("demo", () => [FEW, MANY, ABOVE_BUTTONS].every((code) => ActivityModule.Ins.getData(code)));

test.each([[FEW, "ActEntranceView", true], [MANY, "ActEntranceView", false], [ABOVE_BUTTONS, "ActView19010", true]])(
  "at the foot of page %i in %s a dog stands: %s",
  async (code, screen, stands) => {
    ActivityModule.Ins.openViewByCode(code);
    await onScreen(screen);
    let frames = 0;
    await until(() => frames++ > 60);
    const [guest] = UIMgr.Ins.getView(screen)!.root.getComponentsInChildren(PageGuest);
    expect(guest!.ui.stand.active).toBe(stands);
  },
);
