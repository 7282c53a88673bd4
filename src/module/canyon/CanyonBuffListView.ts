import { ListView } from "@/component/ui/list/ListView";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { List } from "@/extension/basecore/List";
import { bind } from "@/extension/view/ResBase";
import { CanyonEventType, CanyonModule } from "./CanyonModule";

/** The blessings of the run. */
@RefClass
export class CanyonBuffListView extends bind(BasePanel, { list: ListView }) {
  static override readonly demo = (): void => {
    CanyonModule.Ins.buffList = List.of([1, 3, 5, 7, 9, 11].map((subType, i) => ({ subType, level: 1 + (i % 3) })));
  };

  override skinName = "canyon/prefabs/view/canyon_buff_list_view";

  override addEvents(): void {
    this.listen(CanyonModule.Ins, CanyonEventType.ChallengeInfoUpdate, this.updateView);
  }

  override updateView(): void {
    this.ui.list.dataProvider = Array.from(CanyonModule.Ins.buffList, (buff) => ({ buff }));
  }
}
