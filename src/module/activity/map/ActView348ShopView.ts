import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import type { exploring } from "@/rules/activity/exploring";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { ActCommonListPanel } from "../ActCommonListPanel";
import type { ActivityDataItem } from "../ActivityDataComponent";
import { ActivityModule } from "../ActivityModule";

/** The shop at the player's place on the map. */
@RefClass
export class ActView348ShopView extends bind(ActCommonListPanel<typeof exploring>, { lb_title: GameLabel }) {
  /** The player stands in a shop. */
  static readonly demo = (): object => {
    const activityCode = Act.NewMagpie;
    ActivityModule.Ins.setData(activityCode, { ...ActivityModule.Ins.getData(activityCode), shop: { 1: 0, 2: 0, 3: 0 } });
    return { activityCode };
  };
  override skinName = "activity/prefabs/views/348/ActView348ShopView";

  /** Closes once the player has walked on. */
  override draw(): void {
    super.draw();
    const [goods] = this.getDataList();
    if (!goods) return this.close();
    this.ui.lb_title.string = this.code === Number(Act.NewMagpie) ? i18n("迎 春 商 店") : i18n("海岛商店");
    const [[type, code] = []] = goods.costs ?? [];
    if (type && code) this.updateItemOneShow(EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code));
  }

  override itemOf(goods: ActivityDataItem): ActivityDataItem {
    const { discount } = this.data;
    return { ...goods, progressPrefix: "", isSpecial: discount > 0, specialDiscount: ZoneUtils.Ins.getDiscount(100 - discount) };
  }
}
