import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { NodeRecordEventType } from "@/core/nodeRecord/NodeRecordEventType";
import { NodeRecordMgr } from "@/core/nodeRecord/NodeRecordMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { readJson } from "@/extension/basecore/Json";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { ActivityModule } from "../activity/ActivityModule";
import { BagModule, BagModuleEventType } from "../bag/BagModule";
import { openScreen } from "../common/openScreen";
import { PlayerModule } from "../player/PlayerModule";
import { PlayerModuleEventType } from "../player/PlayerModuleEventType";
import type { RechargeItemData } from "./RechargeItem";
import { RechargeMgr } from "./RechargeMgr";
import { isMoneyOnly, isMoneyPack, type RechargeGoods, RechargeModule, RechargeModuleEventType } from "./RechargeMoudle";
import { vipExp, vipLevel } from "./vipLevels";

interface RechargeTab {
  name: string;
  sells(goods: RechargeGoods): boolean;
}

const rechConfig: readonly RechargeTab[] = [
  { name: "充 值", sells: isMoneyPack },
  { name: "金券", sells: isMoneyOnly },
];
const GOLD_HEAPS = 3;

/** Sells diamonds and recharge gold, and shows the progress to the next VIP level. */
@RefClass
export class RechargeView extends bind(BasePanel, {
  lb_title: GameLabel,
  tabbar: TabBarComponent,
  gp_1: Node,
  gp_2: Node,
  btn_oppr: GameButton,
  btn_jb_detail: GameButton,
  lb_vipitem_current: GameLabel,
  pb_vipExp: commonProgressBar,
  lb_1: GameLabel,
  lb_2: GameLabel,
  tax_rate_lb: GameLabel,
  gp_legal: Node,
  scl_recharge: ScrollerListComponent,
}) {
  override skinName = "recharge/prefabs/rechargeView";

  override init(): void {
    this.ui.tabbar.onItemSelectCallback = (index) => this.upadteViewByIndex(index);
  }

  override initRunData(): void {
    RechargeMgr.Ins.getGoodList();
    NodeRecordMgr.Ins.dispatchEvent(NodeRecordEventType.ClickStore);
  }

  override addEvents(): void {
    this.onPress(this.ui.btn_oppr, this._onopt);
    this.onPress(this.ui.btn_jb_detail, () => openScreen("RechargeDetailView"));
    this.listen(RechargeModule.Ins, RechargeModuleEventType.GoodListUpdated, () => {
      this.updateTab();
      this.updateRecharge();
    });
    this.listen(RechargeModule.Ins, RechargeModuleEventType.RechargeActivityChanged, this.updateTab);
    this.listen(BagModule.Ins, BagModuleEventType.Update, this.updateBaseInfo2);
    this.listen(PlayerModule.Ins, PlayerModuleEventType.VipExpUpdate, this.updateBaseInfo);
  }

  override updateView({ index = 0 }: { index?: number } = {}): void {
    const { tax_rate_lb, gp_legal, tabbar, btn_oppr } = this.ui;
    tax_rate_lb.node.active = ZoneUtils.Ins.area === ZoneType.KR;
    gp_legal.active = ZoneUtils.Ins.area === ZoneType.JA;
    btn_oppr.node.active = ActivityModule.Ins.isOpen(Act.VipPrivilege);
    this.updateTab();
    tabbar.setIndex(index);
  }

  /** A single tab needs no bar. */
  updateTab(): void {
    const { tabbar } = this.ui;
    const tabs = rechConfig.flatMap(({ name, sells }, index) =>
      RechargeModule.Ins.goodList.some(sells) ? { index, text: i18n(name) } : [],
    );
    tabbar.data = tabs.length > 1 ? tabs : [];
  }

  upadteViewByIndex(index: number): void {
    const { lb_title, gp_1, gp_2 } = this.ui;
    lb_title.string = i18n(rechConfig[index]!.name);
    gp_1.active = index === 0 && !SDKMgr.Ins.isInReview;
    gp_2.active = index === 1;
    this.updateBaseInfo();
    this.updateBaseInfo2();
    this.ui.scl_recharge.dataProvider = [];
    this.updateRecharge();
  }

  updateBaseInfo2(): void {
    this.ui.lb_2.string = i18n`当前持有金券：${BagModule.Ins.getItemNumByID(RechargeModule.Ins.vouchersCode)}`;
  }

  updateBaseInfo(): void {
    const { lb_vipitem_current, pb_vipExp, lb_1 } = this.ui;
    const { exp, next } = vipExp();
    lb_vipitem_current.string = `VIP ${vipLevel()}`;
    pb_vipExp.init(exp, next?.exp ?? exp);
    lb_1.string = next ? i18n`再获得${next.exp - exp}特权经验即可升到VIP${next.level}` : i18n("已达到最高特权等级");
  }

  /** The list keeps its position after a purchase. */
  updateRecharge(): void {
    const { scl_recharge, tabbar } = this.ui;
    const { sells } = rechConfig[tabbar.currentIndex] ?? rechConfig[0]!;
    const cells = RechargeModule.Ins.goodList.filter(sells).map((info, index): RechargeItemData => {
      const icon = `recharge/new_ui/gold_${Math.min(Math.floor(index / 2) + 1, GOLD_HEAPS)}`;
      const fixedConfig = isMoneyOnly(info) ? { icon, rewards: readJson(info.rewards) } : undefined;
      return { info, index, fixedConfig };
    });
    scl_recharge.refill(cells);
  }

  private _onopt(): void {
    this.close();
    RechargeMgr.Ins.openVipView();
  }
}
