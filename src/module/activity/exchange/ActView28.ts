import type { Triple } from "@/config/table";
import { ActCodeEnum } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import type { Row } from "@/rules/activity";
import { exchange } from "@/rules/activity/exchange";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { ActCommonListPanel } from "../ActCommonListPanel";
import { activity } from "../ActivityConfig";
import type { ActivityDataItem } from "../ActivityDataComponent";
import { priceOnly } from "../rowButton";

/** Currencies that most screens show anyway. */
const USUAL: readonly number[] = [Currency.EPropertyTypeDiamond, Currency.EPropertyTypeGold];

@RefClass
export class ActView28 extends ActCommonListPanel<typeof exchange> {
  /** The item that pays for the goods. */
  protected get payment(): Triple | undefined {
    return this.config.at(-1)?.costs[0];
  }

  override draw(): void {
    super.draw();
    const { payment } = this;
    if (payment && this.showsHeld(payment)) this.updateItemOneShow(EntityDataLoader.Ins.getDataLoaderByTypeCode(payment[0], payment[1]));
  }

  protected showsHeld([type, code]: Triple): boolean {
    return type !== Entity.EEntityTypeMoney || !USUAL.includes(code);
  }

  override itemOf(row: Row): ActivityDataItem {
    return row.status === Status.HASBUY ? { ...row, isExit: true, btnLabel: i18n("已领取"), costs: [] } : priceOnly(row);
  }

  override onBtnTap(goods: ActivityDataItem): void {
    if (goods.status === Status.HASBUY) PopMgr.Ins.show(i18n("该商品已无兑换次数"));
    else super.onBtnTap(goods);
  }
}

/** The same with its goods side by side. */
@RefClass
export class ActView43 extends ActView28 {
  override skinName = "activity/prefabs/views/ActView43";

  /** In festivals' settings it's the first cost. */
  protected override get payment(): Triple | undefined {
    return this.config.flatMap(({ costs }) => costs)[0];
  }

  protected override showsHeld(): boolean {
    return true;
  }
}

activity(exchange)([28, 2122], { view: ActView28 });
activity(exchange)([43, ActCodeEnum.Act1043], { view: ActView43 });
