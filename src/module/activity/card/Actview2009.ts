import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { card, cardDays, cardOf, type CardRow, isCardOn, RUINS_CARD } from "@/rules/activity/card";
import { activity } from "../ActivityConfig";
import { ActivityModule } from "../ActivityModule";
import { ActivityBaseView } from "../base/ActivityBaseView";
import { askBonus, benefitsOf, showCardButton } from "./cards";

/** A card on a page of its own. */
@RefClass
export class ActView2009 extends bind(ActivityBaseView<typeof card>, {
  _part2_1: Node,
  _part2_1_1: Node,
  _part2_2Lb: GameLabel,
  _reday: GameLabel,
  _rewardList: ListView,
  _btnNode: CommonButtonComponent,
  _typeDesc1: GameLabel,
  _typeDesc2: GameLabel,
}) {
  override skinName = "activity/prefabs/views/ActView2009";
  private row: CardRow | undefined;

  override addEvents(): void {
    super.addEvents();
    this.listen(this.ui._btnNode, BtnEventType.OnTouchTap, () => this.tap(this.row!));
  }

  override draw(): void {
    const { _part2_1, _part2_1_1, _part2_2Lb, _reday, _rewardList, _btnNode, _typeDesc1, _typeDesc2 } = this.ui;
    const given = ActivityModule.Ins.seen(this.code)!;
    const { days, gifts } = cardOf(given);
    const isOn = isCardOn(given);
    _part2_1.active = !isOn;
    _part2_1_1.active = isOn;
    _reday.string = i18n`${cardDays(days, this.data.buyDt, given.now)}天`;
    _part2_2Lb.string = isOn ? i18n("每日可领") : i18n("每日可领：");
    _typeDesc1.string = i18n`激活享${days}天特权:`;
    _typeDesc2.string = benefitsOf(given).join("\n");
    _rewardList.dataProvider = GeneralConfig.convertRewardList(gifts);
    this.row = showCardButton(_btnNode, given);
  }
}

activity(card)([RUINS_CARD], {
  view: ActView2009,
  onDataUpdate: askBonus,
  isOpen: (given) => isCardOn(given) || UnlockMgr.Ins.checkPass(Feature.DailyFortress).allow,
});
