import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import { ActView414Choose, type WishChoice } from "./ActView414Choose";

interface FloorChoices {
  floors: readonly WishChoice[];
  /** The floor that the player is on. */
  floor: number;
}

/** Lets the player choose the prize of each floor. */
@RefClass
export class ActView340Chose extends bind(ActView414Choose, { _tabBar: TabBarComponent }) {
  static override readonly demo = { floors: ["1", "2", "3"].map((tab) => ({ ...ActView414Choose.demo, tab })), floor: 0 } as never;
  override skinName = "activity/prefabs/views/halloween/ActView340Chose";

  override updateView(open: WishChoice | FloorChoices): void {
    const { floors, floor } = open as FloorChoices;
    const { _tabBar } = this.ui;
    _tabBar.onItemSelectCallback = (index) => {
      // A tap on the current floor's tab keeps the selection.
      if (floors[index] !== this.choice) this.show(floors[index]!);
    };
    _tabBar.currentIndex = floor;
    _tabBar.data = floors.map(({ tab = "" }, index) => ({ index, text: tab }));
    this.show(floors[floor]!);
  }
}
