import { UIMgr } from "@/core/manager/UIMgr";
import { BaseView } from "@/core/view/BaseView";
import { UIEventType, UILayerType } from "@/extension/view/ViewEnums";

/** Announces a boss. Closes if the player opens another screen, even while this one is loading. */
export abstract class Herald extends BaseView {
  /** The screen over which it was opened. */
  private firstBeneath: BaseView | undefined;

  override onOpening(): void {
    this.firstBeneath = this.viewBeneath;
  }

  override addEvents(): void {
    this.listen(UIMgr.Ins, UIEventType.Open, () => {
      if (this.viewBeneath !== this.firstBeneath) this.close(true);
    });
  }

  private get viewBeneath(): BaseView | undefined {
    const top = (layer: UILayerType): BaseView | undefined => UIMgr.Ins.viewsOn(layer).findLast((view) => !(view instanceof Herald));
    return top(UILayerType.Tooltip) ?? UIMgr.Ins.gameView ?? top(UILayerType.View) ?? top(UILayerType.FullScreen);
  }
}
