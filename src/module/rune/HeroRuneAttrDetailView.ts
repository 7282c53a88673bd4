import type { HeroAttr } from "@/component/ui/HeroAttrItemComponent";
import { ListView } from "@/component/ui/list/ListView";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";

/** Total attributes of a collection. */
@RefClass
export class HeroRuneAttrDetailView extends bind(BasePanel, { attrList: ListView }) {
  static override readonly demo: HeroAttr[] = [{ type: 1, value: 120000, valuePrefix: "+" }, { type: 2, value: 640000, valuePrefix: "+" }];

  override skinName = "rune/prefabs/heroRuneAttrDetailView";

  override updateView(attrs: HeroAttr[] = []): void {
    this.ui.attrList.dataProvider = attrs;
  }
}
