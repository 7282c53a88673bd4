import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import { NoticeMgr } from "../../notice/NoticeMgr";
import { NoticeType } from "../../notice/NoticeType";
import { ActivityConfig } from "../ActivityConfig";
import { ActivityModule } from "../ActivityModule";

/** A button on a festival's square that opens one of its activities. */
@RefClass
export class FestivalButton extends bind(BaseComponent, { lb_name: GameLabel }) {
  code = 0;
  /** Off for packs that cost money. */
  hasDot = true;

  override onEnable(): void {
    const { code, node, ui } = this;
    ui.lb_name.string = ActivityConfig.Ins.getActivityImg(code)?.des_title ?? ui.lb_name.string;
    this.onPress(this, () => ActivityModule.Ins.openViewByCode(code));
    if (this.hasDot) this.undo(NoticeMgr.Ins.addNoticeListener(NoticeType.makeActivityType(code), node, { x: 46, y: 66 }));
  }
}
