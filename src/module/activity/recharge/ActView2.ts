import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { ListView } from "@/component/ui/list/ListView";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameSpine } from "@/extension/game/GameSpine";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { Row } from "@/rules/activity";
import { careerGift } from "@/rules/activity/careerGift";
import { firstRecharge } from "@/rules/activity/firstRecharge";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { activity } from "../ActivityConfig";
import { ActivityModule, activityPorts } from "../ActivityModule";
import { ActivityBasePanel } from "../base/ActivityBasePanel";

const skins: Partial<Record<ZoneType, string>> = { [ZoneType.KR]: "_kr", [ZoneType.JA]: "_ja" };

/** The offer after the first recharge, with the hero that it includes. */
@RefClass
export class ActView2 extends bind(ActivityBasePanel<typeof careerGift>, {
  heroDynamicModel: HeroDynamicModel, titles: Node, roleEffect: GameSpine, labelEffect: GameSpine, rewardList: ListView,
  buyBtn: CommonButtonComponent,
}) {
  override skinName = `activity/prefabs/views/ActView2${skins[ZoneUtils.Ins.area] ?? ""}`;

  private get offer(): Row | undefined {
    return this.rows.find(({ status }) => status === Status.CANBUY);
  }

  override addEvents(): void {
    super.addEvents();
    const { titles, roleEffect, labelEffect, buyBtn } = this.ui;
    const { area } = ZoneUtils.Ins;
    // Regions with a skin of their own have animated titles.
    titles.active = !skins[area];
    if (skins[area]) {
      roleEffect.restart("ui_chuxian_02");
      labelEffect.restart("ui_chuxian_01");
    }
    this.onPress(buyBtn, () => this.offer && this.buy(this.offer));
  }

  /** Each purchase brings the next gift; the last one closes the page. */
  override draw(): void {
    const { offer } = this;
    if (!offer) return this.close();
    const usualHero = ZoneUtils.Ins.area === ZoneType.JA ? 41000402 : 41000202;
    const [, hero = usualHero] = offer.rewards?.find(([type]) => type === Number(Entity.EEntityTypeHero)) ?? [];
    this.ui.heroDynamicModel.code = hero;
    this.ui.rewardList.dataProvider = GeneralConfig.convertRewardList(offer.rewards);
    this.ui.buyBtn.string = activityPorts.price(offer.goods!) || i18n("找不到商品信息");
  }
}

activity(careerGift)([Act.CareerGift], {
  view: ActView2,
  isOpen: ({ config, data }) => {
    const { lDt: firstRechargeDt } = ActivityModule.Ins.dataOf(Act.Newfirstrecharge, firstRecharge);
    return !!firstRechargeDt && data.targeted.length < config.length;
  },
});
