import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import type { BasePanel } from "@/core/view/BasePanel";
import type { BaseView } from "@/core/view/BaseView";
import { Node } from "@/engine/Node";
import { type AnyClass, RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { card, cardDays, type CardRow, FISHERS_CARD, isCardActive, RUINS_CARD } from "@/rules/activity/card";
import { activity } from "../ActivityConfig";
import { ActivityModule } from "../ActivityModule";
import { ActivityBasePanel } from "../base/ActivityBasePanel";
import { ActivityBaseView } from "../base/ActivityBaseView";
import type { ActivityPage } from "../base/ActivityPage";
import { benefitsOf, reloadBonuses, showCardButton } from "./cards";

const elements = {
  _part2_1_1: Node,
  _part2_2Lb: GameLabel,
  _reday: GameLabel,
  _rewardList: ListView,
  _btnNode: CommonButtonComponent,
  _typeDesc1: GameLabel,
  _typeDesc2: GameLabel,
};

const benefitsHeading = (days: number): string => (days ? i18n`激活享${days}天特权:` : i18n("激活享永久权益:"));

/** Returns a page class for a single card. `heading` introduces its benefits, given the card's days and whether it runs. */
function singleCard<V extends BaseView>(
  Base: AnyClass<V & ActivityPage<typeof card>>, heading: (days: number, isActive: boolean) => string = benefitsHeading,
): new () => V & ActivityPage<typeof card> {
  abstract class Page extends bind(Base as AnyClass<BaseView & ActivityPage<typeof card>>, elements) {
    private row: CardRow | undefined;

    override addEvents(): void {
      super.addEvents();
      this.onPress(this.ui._btnNode, () => this.tap(this.row));
    }

    override draw(): void {
      const { _part2_1_1, _part2_2Lb, _reday, _rewardList, _btnNode, _typeDesc1, _typeDesc2 } = this.ui;
      const context = ActivityModule.Ins.contextOf(this.code)!;
      const { days, gifts } = context.config;
      const isActive = isCardActive(context);
      _part2_1_1.active = isActive;
      _reday.string = i18n`${cardDays(days, this.data.buyDt, context.now)}天`;
      _part2_2Lb.string = isActive ? i18n("每日可领") : i18n("每日可领：");
      UIUtils.showText(_typeDesc1, heading(days, isActive));
      UIUtils.showText(_typeDesc2, benefitsOf(context).join("\n"));
      _rewardList.dataProvider = GeneralConfig.convertRewardList(gifts);
      this.row = showCardButton(_btnNode, context);
    }
  }
  return Page as never;
}

@RefClass
export class ActView2009 extends singleCard<BaseView>(ActivityBaseView<typeof card>) {
  override skinName = "activity/prefabs/views/ActView2009";
}

/** The fishers' card. */
@RefClass
export class ActView1109 extends singleCard<BasePanel>(
  ActivityBasePanel<typeof card>, (days, isActive) => (isActive ? "" : i18n`持续${days}天`),
) {
  override skinName = "activity/prefabs/views/ActView1109";
}

/** Pages for single cards, as some entrances show them. */
@RefClass
export class ActView92 extends ActView2009 {}

@RefClass
export class ActView9 extends ActView2009 {}

activity(card)([RUINS_CARD], {
  view: ActView2009,
  onDataUpdate: reloadBonuses,
  isOpen: (context) => isCardActive(context) || UnlockMgr.Ins.checkPass(Feature.DailyFortress).allow,
});
activity(card)([FISHERS_CARD], { view: ActView1109 });
