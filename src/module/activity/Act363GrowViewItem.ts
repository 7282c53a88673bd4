import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import type { Triple } from "@/config/table";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { REWARD_STATUS } from "@/rules/rewardStatus";

export interface RewardRow {
  id: number;
  state: REWARD_STATUS;
  titleTxt: string;
  /** Text of the progress. */
  limitTxt: string;
  rewards: Iterable<Triple>;
  onClick?(id: number): void;
}

/** A step with its rewards, which can be taken once it's reached. */
@RefClass
export class Act363GrowViewItem extends bind(BaseComponent<RewardRow>, {
  itemBg: GameSprite,
  giftTitle: GameLabel,
  limitTxt: GameLabel,
  rewardsList: ListView,
  buyBtn: CommonButtonComponent,
  already: Node,
}) {
  override onEnable(): void {
    this.onPress(this.ui.buyBtn, () => this.data.onClick?.(this.data.id));
  }

  override setData(row: RewardRow): void {
    super.setData(row);
    const { itemBg, giftTitle, limitTxt, rewardsList, buyBtn, already } = this.ui;
    const isReady = row.state === REWARD_STATUS.AVAILABLE;
    const isClaimed = row.state === REWARD_STATUS.RECEIVED;
    giftTitle.string = row.titleTxt;
    limitTxt.string = row.limitTxt;
    rewardsList.dataProvider = GeneralConfig.convertRewardList(row.rewards);
    itemBg.source = `activity/new_ui/entrance/lhhd_img_hdlb${isReady ? 1 : 2}`;
    buyBtn.node.active = !isClaimed;
    buyBtn.string = i18n(isReady ? "领 取" : "未达成");
    buyBtn.color = isReady ? BTN_COLOR.GREEN : BTN_COLOR.GRAY;
    already.active = isClaimed;
  }
}
