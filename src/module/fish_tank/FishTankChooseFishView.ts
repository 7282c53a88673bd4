import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { bind } from "@/extension/view/ResBase";
import { FishTankChangeFishView, type FishTankCandidate } from "./FishTankChangeFishView";

/** Dialog to choose one of the given fish. */
@RefClass
export class FishTankChooseFishView extends bind(BasePanel, {
  fish_list: ScrollerListComponent,
  comfirm_btn: CommonButtonComponent,
  backBtn: GameButton,
}) {
  static override readonly demo = (): FishTankCandidate[] => FishTankChangeFishView.candidates(FishTankChangeFishView.demo());

  override skinName = "fish_tank/prefabs/fish_tank_choose_fish_view";

  override addEvents(): void {
    for (const button of [this.ui.backBtn, this.ui.comfirm_btn]) this.onPress(button, () => this.close());
  }

  override updateView(candidates: FishTankCandidate[] = []): void {
    this.ui.fish_list.dataProvider = candidates;
  }
}
