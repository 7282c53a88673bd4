import { type HeroAttr, HeroAttrItemComponent } from "@/component/ui/HeroAttrItemComponent";
import { ListView } from "@/component/ui/list/ListView";
import type { Attribute } from "@/config/table";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import { UILayerType } from "@/extension/view/ViewEnums";
import { summed } from "@/rules/attributes";
import { attrRows } from "./runeAttrs";

/** What a collection gives in all. */
@RefClass
export class HeroRuneAttrDetailView extends bind(BasePanel, { attrList: ListView }) {
  static override readonly demo: HeroAttr[] = [{ type: 1, value: 120000, valuePrefix: "+" }, { type: 2, value: 640000, valuePrefix: "+" }];

  override skinName = "rune/prefabs/heroRuneAttrDetailView";

  override init(): void {
    this.ui.attrList.setItemComponent(HeroAttrItemComponent);
  }

  override updateView(attrs: HeroAttr[] = []): void {
    this.ui.attrList.dataProvider = attrs;
  }
}

/** Adds up attributes, or says that there are none yet. */
export function showTotal(attrs: Iterable<Attribute>, nothing: string): void {
  const sums = summed(attrs);
  if (sums.length) UIMgr.Ins.open(HeroRuneAttrDetailView, UILayerType.View, attrRows(sums, true));
  else PopMgr.Ins.show(nothing);
}
