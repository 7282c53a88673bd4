import { RefClass } from "@/extension/basecore/ClassUtils";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import type { Row } from "@/rules/activity";
import { specialGoods } from "@/rules/activity/specialGoods";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { ActCommonListView } from "../ActCommonListView";
import { activity } from "../ActivityConfig";
import type { ActivityDataItem } from "../ActivityDataComponent";

/** Lists special shop goods and leads to them. */
@RefClass
export class ActView111 extends ActCommonListView<typeof specialGoods> {
  override itemOf(row: Row): ActivityDataItem {
    const [type, code] = row.shown![0]!;
    return { ...row, title: EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code)?.name };
  }
}

activity(specialGoods)([Act.CommonShopSpecialItem], { view: ActView111 });
