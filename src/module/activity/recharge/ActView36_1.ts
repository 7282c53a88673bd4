import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { BTN_COLOR, ON_SHOW_DATA_TYPE } from "@/core/constant/ClientEnum";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { letterGift } from "@/rules/activity/letterGift";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { startOfServerDay } from "@/rules/serverZone";
import { openScreen } from "../../common/openScreen";
import { activity } from "../ActivityConfig";
import { ActivityBasePanel } from "../base/ActivityBasePanel";

/** A gift from the host's page, which arrives by mail. */
@RefClass
export class ActView36_1 extends bind(ActivityBasePanel<typeof letterGift>, { list: ListView, btn_get: CommonButtonComponent }) {
  private get isDue(): boolean {
    return this.rows[0]!.status === Status.AVAILABLE;
  }

  override addEvents(): void {
    super.addEvents();
    this.onPress(this.ui.btn_get, () => {
      if (!this.isDue) return this.showLetters();
      this.operate({}, (reward) => {
        reward.show();
        this.showLetters();
      });
    });
  }

  override draw(): void {
    this.ui.list.dataProvider = GeneralConfig.convertRewardList(this.rows[0]!.shown);
    this.ui.btn_get.color = this.isDue ? BTN_COLOR.GREEN : BTN_COLOR.YELLOW;
    this.ui.btn_get.string = this.isDue ? i18n("领 取") : i18n("查看邮件");
  }

  private showLetters(): void {
    this.close();
    openScreen("MailMainPanel");
  }
}

/** Whether the host reports that the player came by its gift. */
const isInvited = (): boolean =>
  !!(globalThis as { onShowQuery?: Record<number, unknown> }).onShowQuery?.[ON_SHOW_DATA_TYPE.QQGift];

activity(letterGift)([Act.QqXyxRedPacket], {
  view: ActView36_1,
  // The host may also report a visit by its gift while the game runs.
  offer: ({ now }) => (isInvited() ? { once: startOfServerDay(now), isUntilRestart: true } : undefined),
});
