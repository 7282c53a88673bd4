import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { BaseView } from "@/core/view/BaseView";
import { ViewStackComponent } from "@/core/view/compoment/ViewStackComponent";
import { ClassUtils, RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import { hasScreen } from "../common/openScreen";
import { HeroTransformView } from "./HeroTransformView";

export enum TransformSubViewType {
  HeroTransform = 0,
  ToyTransform = 1,
}

const { HeroTransform, ToyTransform } = TransformSubViewType;

/** Where heroes are transformed, and toys. */
@RefClass
export class TransformMainView extends bind(BaseView, { tabBar: TabBarComponent, stack: ViewStackComponent }) {
  override skinName = "heroTransform/prefabs/transformMainView";
  override isOpaque = true;

  override updateView({ subViewType = HeroTransform }: { subViewType?: TransformSubViewType } = {}): void {
    const { tabBar, stack } = this.ui;
    const hasToys = hasScreen("ToyTransformView");
    tabBar.node.active = hasToys;
    tabBar.onItemSelectCallback = (type) =>
      void stack.open(type === HeroTransform ? HeroTransformView : (ClassUtils.getClass("ToyTransformView") as new () => BaseView));
    tabBar.data = [{ index: HeroTransform, text: "狗将" }, { index: ToyTransform, text: "玩具" }];
    tabBar.setIndex(hasToys ? subViewType : HeroTransform);
  }
}
