import type { HeroAttr } from "@/component/ui/HeroAttrItemComponent";
import { ListView } from "@/component/ui/list/ListView";
import { UIMgr } from "@/core/manager/UIMgr";
import { BaseView } from "@/core/view/BaseView";
import { Node, NodeEvent } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import { UIEventType } from "@/extension/view/ViewEnums";
import { HangUpModule } from "../HangUpModule";

/** Total bonuses of all activated faces. Closes when anything else opens. */
@RefClass
export class HangupEmojiAttrDetailView extends bind(BaseView, {
  touchNode: Node,
  lb_click_value: GameLabel,
  basicAttrGroup: Node,
  basicAttrList: ListView,
}) {
  override skinName = "hangup/prefabs/view/hangupEmojiAttrDetailView";

  override addEvents(): void {
    this.listen(this.ui.touchNode, NodeEvent.TouchEnd, () => this.close());
    this.listen(UIMgr.Ins, UIEventType.Open, this._onViewOpen);
  }

  override updateView(): void {
    const { lb_click_value, basicAttrGroup, basicAttrList } = this.ui;
    const attributes = [...HangUpModule.Ins.clickAttackAddAttr];
    lb_click_value.string = `+${HangUpModule.Ins.clickAttackAdd}`;
    basicAttrGroup.active = attributes.length > 0;
    basicAttrList.dataProvider = attributes.map(([type, value]): HeroAttr => ({ type, value, valuePrefix: "+" }));
  }

  private _onViewOpen(_event: number, [name]: [string]): void {
    if (!["HangupEmojiAttrDetailView", "PopMsgView"].includes(name)) this.close();
  }
}
