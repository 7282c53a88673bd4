import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ListView } from "@/component/ui/list/ListView";
import { VipUpgradeLO } from "@/config/player";
import { UIMgr } from "@/core/manager/UIMgr";
import { BasePanel } from "@/core/view/BasePanel";
import type { BaseView } from "@/core/view/BaseView";
import { Node } from "@/engine/Node";
import { type AnyClass, RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import type { shown } from "@/rules/activity/shown";
import { ActivityBaseView } from "../activity/base/ActivityBaseView";
import { PlayerModule } from "../player/PlayerModule";
import { PlayerModuleEventType } from "../player/PlayerModuleEventType";
import { RechargeMgr } from "./RechargeMgr";
import { VipPage } from "./VipPage";
import { freeVipGift, vipLevel } from "./vipLevels";

interface PrivilegeItemData {
  level: number;
  isChosen: boolean;
}

/** A VIP level in the list. */
@RefClass
export class PrivilegeItem extends bind(ListItemRenderComponent<PrivilegeItemData>, {
  node_select: Node,
  lb_level: GameLabel,
  lock: Node,
}) {
  override setData(entry: PrivilegeItemData): void {
    super.setData(entry);
    this.ui.node_select.active = entry.isChosen;
    this.ui.lb_level.string = `VIP ${entry.level}`;
    this.ui.lock.active = entry.level > vipLevel();
  }
}

const elements = { list_level: ListView, page: VipPage, btn_recharge: GameButton };

/** Lists the VIP levels; starts with a free gift, or else the player's own level. */
function vipLevelsOn<V extends BaseView>(Base: AnyClass<V>): new () => V {
  abstract class Levels extends bind(Base as AnyClass<BaseView>, elements) {
    private curItemIndex = 0;

    override addEvents(): void {
      super.addEvents();
      const { list_level, btn_recharge } = this.ui;
      this.onPick(list_level, (_level, index) => this.onSorterItemTap(index, true));
      this.onPress(btn_recharge, this.goRecharge);
      this.listen(PlayerModule.Ins, PlayerModuleEventType.VipExpUpdate, () => this.updateVip(this.curItemIndex));
    }

    override updateView(data?: unknown): void {
      super.updateView(data);
      const firstShown = freeVipGift()?.level ?? vipLevel();
      this.updateVip(VipUpgradeLO.rows.findIndex(({ level }) => level === firstShown));
    }

    onSorterItemTap(index: number, selected: boolean): void {
      if (selected) this.updateVip(index);
    }

    updateVip(index: number): void {
      this.curItemIndex = index;
      const levels = VipUpgradeLO.rows.map(({ level }, i): PrivilegeItemData => ({ level, isChosen: i === index }));
      this.ui.list_level.dataProvider = levels;
      if (levels[index]) this.ui.page.setData({ level: levels[index].level });
    }

    goRecharge(): void {
      this.close();
      UIMgr.Ins.close("ActEntranceView");
      RechargeMgr.Ins.openRechargeView();
    }
  }
  return Levels as never;
}

@RefClass
export class VipPrivilegeView extends vipLevelsOn(BasePanel) {
  override skinName = "recharge/prefabs/vipPrivilegeView";
}

/** The same in a window of activities. */
@RefClass
export class ActView94 extends vipLevelsOn(ActivityBaseView<typeof shown>) {
  override skinName = "activity/prefabs/views/ActView94";
}
