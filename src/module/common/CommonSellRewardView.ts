import { ListView } from "@/component/ui/list/ListView";
import type { Triple } from "@/config/table";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { type CommonTipsAnswer, CommonTipsDialog } from "./CommonTipsDialog";

export interface SellRewardData {
  tips: string;
  /** What the sale gives. */
  rewards: readonly Triple[];
  /** Name under which the player can silence the question for the day. */
  source: string;
  clickCB(answer: { type: CommonTipsAnswer }): void;
}

/** Asks for confirmation of a sale, and shows what it brings. */
@RefClass
export class CommonSellRewardView extends bind(CommonTipsDialog, { rewards: ListView }) {
  static override readonly demo = (): SellRewardData => ({ tips: i18n("是否全部出售"), rewards: [[1, 21, 45]], source: "demo", clickCB() {} });

  override skinName = "resources/prefabs/view/entites/common_sell_reward_view";

  override updateView(question: SellRewardData): void {
    const { tips, rewards, source, clickCB } = question;
    const confirm = { text: "确 认", color: BTN_COLOR.YELLOW };
    super.updateView({ commonTips: tips, cb: true, source, clickCB, btnStyle: { confirm } });
    this.ui.rewards.dataProvider = GeneralConfig.convertRewardList(rewards);
  }
}
