import { AdvButtonComponent } from "@/component/ui/AdvButtonComponent";
import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { ListView } from "@/component/ui/list/ListView";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { ADV_FUNTION_NAME } from "@/core/constant/ClientEnum";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { dailyAd } from "@/rules/activity/dailyAd";
import { activity } from "../ActivityConfig";
import { ActivityModule } from "../ActivityModule";
import { ActivityBasePanel } from "../base/ActivityBasePanel";

/** The avatar that presents the gift, by region. */
const AVATARS: Partial<Record<ZoneType, number>> = { [ZoneType.EN]: 10501, [ZoneType.JA]: 505 };
const DEFAULT_AVATAR = 10505;

/** A gift for watching an advertisement, some times a day. */
@RefClass
export class ActView411 extends bind(ActivityBasePanel<typeof dailyAd>, {
  rewardList: ListView, model: HeroDynamicModel, adv: AdvButtonComponent,
}) {
  override addEvents(): void {
    super.addEvents();
    this.ui.model.avatar = AVATARS[ZoneUtils.Ins.area] ?? DEFAULT_AVATAR;
  }

  override draw(): void {
    const { reward, maxCount: limit } = this.config.t_const;
    const { num: remaining, cd: nextDt } = this.data;
    this.ui.rewardList.dataProvider = GeneralConfig.convertRewardList(reward);
    this.ui.adv.data = { place: "DailyFloat", remaining, limit, nextDt, tip: "", pauseFirst: true };
  }
}

activity(dailyAd)([Act.DailyAdvertising], {
  view: ActView411,
  onEnterGame() {
    SDKMgr.Ins.onAdWatched(ADV_FUNTION_NAME.DailyFloat, () => ActivityModule.Ins.doCommonOperation({ code: Act.DailyAdvertising }));
  },
});
