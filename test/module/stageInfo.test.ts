import { expect, test } from "vitest";
import { UILayerType } from "@/extension/view/ViewEnums";
import { CommonStageInfoView } from "@/module/common/CommonStageInfoView";
import { until } from "../support/client";
import { trigger } from "../support/game";
import { startViews } from "../support/views";

test.each([
  ["that begins", true, 0],
  ["that can't begin", false, 1],
])("a battle %s closes the stage's panel: %s; the opener hears of a player who leaves without one", async (_, begins, left) => {
  const views = startViews();
  let closed = 0;
  views.open(CommonStageInfoView, UILayerType.View, { creeps: [], challengeCB: () => begins, viewCloseFun: () => closed++ });
  await until(() => views.isOpenAndShowed("CommonStageInfoView"));
  trigger(views.getView("CommonStageInfoView")!.root.find("btn_challenge"));
  expect(views.isOpenAndShowed("CommonStageInfoView")).toBe(!begins);
  views.close("CommonStageInfoView", true);
  await until(() => !views.isOpen("CommonStageInfoView"));
  expect(closed).toBe(left);
});
