import { expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { useCapture } from "@/engine/capture";
import type { Rect } from "@/engine/geometry";
import { UILayerType } from "@/extension/view/ViewEnums";
import type { FriendHomelandMainView } from "@/module/friend/FriendHomelandMainView";
import { FriendHomelandMainViewOpenWay as Way } from "@/module/friend/FriendViewType";
import { PlayerModule } from "@/module/player/PlayerModule";
import { onScreen, until } from "../support/client";
import { startGame } from "../support/game";

startGame("demo");

test("a picture of the homeland that is left slides out, and only when there is one", async () => {
  const seen: Rect[] = [];
  useCapture((_node, area) => void seen.push(area));
  const visit = (openWay?: Way): void =>
    void UIMgr.Ins.open("FriendHomelandMainView", UILayerType.View, { playerId: PlayerModule.Ins.playerInfo!.playerId!, openWay });
  visit();
  await onScreen("FriendHomelandMainView");
  const { snapshot, content } = UIMgr.Ins.getView<FriendHomelandMainView>("FriendHomelandMainView")!.ui;
  expect([seen, snapshot.active]).toEqual([[], false]);
  visit(Way.L2R);
  await until(() => seen.length);
  expect([seen, snapshot.active]).toEqual([[content.rect], true]);
  await until(() => !snapshot.active);
  expect(seen).toHaveLength(1);
});
