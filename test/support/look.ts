// The functions that `npm run look` calls in the page.
import "@/screens";
import { whenScreensLoaded } from "@/core/agent/gameCode";
import { UIMgr } from "@/core/manager/UIMgr";
import { ScrollView } from "@/engine/components/ScrollView";
import { Stage } from "@/engine/Stage";
import { BattleDamageJump } from "@/module/battle/component/BattleDamageJump";
import { FishingRodAction } from "@/module/fishing/component/FishingLine";
import { FishDetailView } from "@/module/fishing/view/FishDetailView";
import { FishingMainView } from "@/module/fishing/view/FishingMainView";

export { UIMgr };
export { PopMgr } from "@/core/popMessage/PopMgr";
export { UILayerType } from "@/extension/view/ViewEnums";
export { missingPictures } from "@/engine/components/Sprite";
export { enterGame, openScreen, playAs, screens } from "./screens";
export { sheets, showSheet } from "./sheets";
export { advance, castSkill, goOn, isOver, openStage, rehearse } from "./skillStage";
export { draw, settled } from "./still";
export { tryTap } from "./walk";

/** Whether the idle battle shows any damage. */
export const isFighting = (): boolean =>
  Stage.Ins.scene!.getComponentsInChildren(BattleDamageJump).some(({ node }) => node.activeInHierarchy);

/** Shows a big fish on the hook. */
export function showCatch(): void {
  const lake = UIMgr.Ins.getView(FishingMainView)!;
  lake.ui.line.showFish({ ...FishDetailView.demo, size: 100 });
  lake._playeRodAction(FishingRodAction.SuccessIdel);
}

/** Moves all lists on by some pixels, and from their end to their start, for a tap on what isn't in view. */
export function scrollOn(): void {
  for (const view of Stage.Ins.scene!.getComponentsInChildren(ScrollView)) {
    const end = view.getMaxScrollOffset();
    view.offsetX = view.offsetX < end.x - 1 ? view.offsetX + 10 : 0;
    view.offsetY = view.offsetY < end.y - 1 ? view.offsetY + 10 : 0;
  }
}

export async function until(holds: () => unknown): Promise<void> {
  for (const end = Date.now() + 20_000; !holds(); await new Promise(requestAnimationFrame)) {
    if (Date.now() > end) throw new Error(`never came true: ${holds}`);
  }
}

// Marks the screens as loaded, since this build contains them. A missing one is then reported.
whenScreensLoaded(() => {});
