import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";

interface Member {
  name: string;
  value: number;
}

@RefClass
export class ActView23GuildRankComp extends bind(BaseComponent<Member>, { lb_name: GameLabel, lb_value: GameLabel }) {
  override setData(member: Member): void {
    super.setData(member);
    this.ui.lb_name.string = member.name;
    this.ui.lb_value.string = String(member.value);
  }
}

/** What each member of a guild has contributed. */
@RefClass
export class ActView23GuildRankView extends bind(BasePanel, {
  lb_titleName: GameLabel, lb_titleValue: GameLabel, list: ScrollerListComponent,
}) {
  static override readonly demo = {
    info: [{ name: "Captain Woof", value: 120 }, { name: "Rex", value: 80 }], titleName: "玩家名", titleValue: "荣耀",
  };
  override skinName = "activity/prefabs/views/ActView23GuildRankView";

  override updateView({ info, titleName, titleValue }: { info: Member[]; titleName: string; titleValue: string }): void {
    const { lb_titleName, lb_titleValue, list } = this.ui;
    lb_titleName.string = i18n(titleName);
    lb_titleValue.string = i18n(titleValue);
    list.replaceAll(info);
  }
}
