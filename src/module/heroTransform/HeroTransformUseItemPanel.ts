import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { MultOptGroup } from "@/component/ui/MultOptGroup";
import type { Triple } from "@/config/table";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameRichText } from "@/extension/game/GameRichText";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { TransformHeroProxy } from "@/proxy/proxy/TransformHeroProxy";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { HeroTransformModule } from "./HeroTransformModule";

/** Hourglasses shorten the step under way. */
@RefClass
export class HeroTransformUseItemPanel extends bind(BasePanel, {
  lb_tips: GameRichText,
  item: BaseItem,
  count: MultOptGroup,
  btn_use: CommonButtonComponent,
}) {
  override skinName = "heroTransform/prefabs/heroTransformUseItemPanel";

  override addEvents(): void {
    this.onPress(this.ui.btn_use, () => {
      const { num } = this.ui.count;
      if (num) TransformHeroProxy.Ins.ReduceTransformingTimeByItemRequest({ num });
      this.close();
    });
  }

  override updateView(): void {
    const [hourglass] = ConfigMgr.getConstJson<Triple[]>("TransformHeroReduceTimeItem") ?? [];
    const [type = 0, code = 0] = hourglass ?? [];
    const { lb_tips, item, count } = this.ui;
    const { desc = "", hasNum: held = 0 } = EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code) ?? {};
    lb_tips.string = `<outline color=#000000 width=2>${desc}</outline>`;
    item.data = { type, code, num: held };
    const neededNum = Math.ceil(HeroTransformModule.Ins.leftTime / ConfigMgr.getConstValue("TransformHeroReduceTime"));
    count.max = Math.min(neededNum, held);
    count.maxTips = held < neededNum ? i18n("道具不足") : i18n("已达上限");
    count.num = 1;
  }
}
