import { ListView } from "@/component/ui/list/ListView";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import { HeroModule } from "../hero/HeroModule";
import { HeroTransformModule } from "./HeroTransformModule";
import { HeroTransformUtil } from "./HeroTransformUtil";

/** Attributes gained from the current transformation so far. */
@RefClass
export class HeroTransformAttrDetailPanel extends bind(BasePanel, { attrs: ListView, lb_empty: Node }) {
  override skinName = "heroTransform/prefabs/heroTransformAttrDetailPanel";

  override updateView(): void {
    const { code, transformLevel } = HeroModule.Ins.getHero(HeroTransformModule.Ins.getTransformInfo()?.heroUuid) ?? {};
    const attr = HeroTransformUtil.getHeroTransformCurCfg(code, transformLevel)?.attr ?? [];
    this.ui.attrs.dataProvider = attr.map(([type, value]) => ({ type, value, valuePrefix: "+" }));
    this.ui.lb_empty.active = !attr.length;
  }
}
