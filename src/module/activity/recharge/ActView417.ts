import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { ListView } from "@/component/ui/list/ListView";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { parseTextColor } from "@/engine/richText";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameRichText } from "@/extension/game/GameRichText";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { isClaimable } from "@/rules/activity";
import { dailyRecharge } from "@/rules/activity/dailyRecharge";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { RechargeModule } from "../../recharge/RechargeMoudle";
import { activity } from "../ActivityConfig";
import { ActivityModule } from "../ActivityModule";
import type { RewardCell } from "../ActView417Comp";
import { ActivityBasePanel } from "../base/ActivityBasePanel";
import { showRowButton } from "../rowButton";

const UI = "activity/new_ui/417/mrsc_img_";
/** Pictures of the tabs, in two alternating styles. */
const TABS = [{ selected: "xz", plain: "xz02" }, { selected: "weixz02", plain: "weixz" }];
const COLORS = { reached: parseTextColor("#64f747")!, plain: parseTextColor("#ffffff")! };

/** Rewards for a day's recharge, a tab per amount. */
@RefClass
export class ActView417 extends bind(ActivityBasePanel<typeof dailyRecharge>, {
  heroDynamicModel: HeroDynamicModel, tabbar_main: TabBarComponent, rewards_list: ListView, buyBtn: CommonButtonComponent,
  lb_tip1: GameRichText, lb_tips: GameLabel,
}) {
  private _curTabBarIndex = -1;

  override addEvents(): void {
    super.addEvents();
    this._curTabBarIndex = -1;
    this.ui.tabbar_main.onItemSelectCallback = (index) => this.tabBarTapFunc(index);
    this.onPress(this.ui.buyBtn, this._onTouchBuyHandler);
  }

  override draw(): void {
    this.ui.heroDynamicModel.avatar = this.config.t_const.uimodel;
    if (this._curTabBarIndex < 0) this._curTabBarIndex = this.firstTab;
    this.initTabBar();
    this.updateList();
  }

  private get firstTab(): number {
    const { rows } = this;
    const firstClaimable = rows.findIndex(isClaimable);
    if (firstClaimable >= 0) return firstClaimable;
    return Math.max(rows.findIndex(({ status }) => status !== Status.RECEIVED), 0);
  }

  initTabBar(): void {
    const { tabbar_main } = this.ui;
    tabbar_main.currentIndex = this._curTabBarIndex;
    tabbar_main.data = this.config.t_reward.map(({ price }, index) => {
      const { selected, plain } = TABS[index % 2]!;
      const isDue = this.rows[index]!.status === Status.AVAILABLE;
      return { index, text: ZoneUtils.Ins.getPriceText(price), background: UI + plain, backgroundSelected: UI + selected, isDue };
    });
  }

  tabBarTapFunc(index: number): void {
    this._curTabBarIndex = index;
    this.updateList();
  }

  updateList(): void {
    const { rewards_list, buyBtn, lb_tip1, lb_tips } = this.ui;
    const row = this.rows[this._curTabBarIndex]!;
    const { key, max, status, rewards = [] } = row;
    const price = ZoneUtils.Ins.getPriceText(max!);
    const isDue = status === Status.AVAILABLE;
    lb_tip1.string =
      i18n`<outline color=black width=4><color=#fbeca3>充值</c><color=#eb76fd>${price}</color><color=#fbeca3>可获得以下奖励</c></outline>`;
    lb_tips.string = `${key}/${price}`;
    lb_tips.node.color = isDue ? COLORS.reached : COLORS.plain;
    rewards_list.dataProvider = rewards.map((reward): RewardCell => ({ rewards: reward }));
    showRowButton(buyBtn, row, { [Status.GO_RECHARGE]: i18n("前往充值") });
  }

  _onTouchBuyHandler(): void {
    const row = this.rows[this._curTabBarIndex]!;
    if (row.status === Status.AVAILABLE) return this.claim(row);
    if (row.status === Status.RECEIVED) return PopMgr.Ins.addMidMsg(i18n("已领取"));
    this.close();
    const code = this.config.t_const.jump || Act.DaySpecial;
    if (ActivityModule.Ins.isOpen(code)) ActivityModule.Ins.openViewByCode(code);
    else JumpMgr.Ins.jumpTo(Feature.Recharge);
  }
}

activity(dailyRecharge)([Act.DailyRecharge], {
  view: ActView417, externalData: () => ({ total: RechargeModule.Ins.getRechargeInfo().dailyTotal }),
});
