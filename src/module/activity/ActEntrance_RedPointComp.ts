import { ListEvent } from "@/component/ui/list/ListEvent";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import type { ActivityImgLO } from "@/config/activity";
import { ScrollEvent } from "@/engine/components/ScrollView";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { bind } from "@/extension/view/ResBase";
import { hasPlaceDot } from "./ActivityEntranceTabBarConfig";

/** Shows at each end of a window's row whether icons beyond it have a red dot. */
@RefClass
export class ActEntrance_RedPointComp extends bind(BaseComponent, { _list_topItems: ScrollerListComponent, before: Node, after: Node }) {
  override onEnable(): void {
    const { _list_topItems: list } = this.ui;
    this.listen(list, ListEvent.ShowNodeUpdateFinish, this.updateDots);
    this.listen(list.node, ScrollEvent.Scrolling, this.updateDots);
    this.updateDots();
  }

  private updateDots(): void {
    const { _list_topItems: list, before, after } = this.ui;
    const view = list.node.worldRect;
    const hasDotBeyond = (isBeyond: (x: number) => boolean): boolean =>
      (list.dataProvider as ActivityImgLO[]).some(({ id }, i) => {
        const { x } = list.content.toWorld(list.getItemPosition(i));
        return isBeyond(x) && hasPlaceDot(id);
      });
    before.active = hasDotBeyond((x) => x < view.x);
    after.active = hasDotBeyond((x) => x > view.x + view.width);
  }
}
