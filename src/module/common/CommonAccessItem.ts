import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { WayLO } from "@/config/item";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import { leadTo } from "./leadTo";

/** A way to obtain something, given by code, with a button that leads there. */
@RefClass
export class CommonAccessItem extends bind(BaseComponent<number>, { lb_way: GameLabel, btn_go: CommonButtonComponent }) {
  override onEnable(): void {
    this.onPress(this.ui.btn_go, this.go);
  }

  override setData(code: number): void {
    super.setData(code);
    const { lb_way, btn_go } = this.ui;
    const { desc = "" } = WayLO.get(code) ?? {};
    lb_way.string = desc;
    btn_go.node.active = !!this.moduleId;
    btn_go.color = UnlockMgr.Ins.checkPass(this.moduleId).allow ? BTN_COLOR.SMALL_YELLOW : BTN_COLOR.SMALL_GREY;
  }

  private get moduleId(): number {
    return WayLO.get(this.data)?.moduleId ?? 0;
  }

  private go(): void {
    leadTo(this.moduleId);
  }
}
