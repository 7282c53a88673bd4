import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { Widget } from "@/engine/components/Widget";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import { EGuildOperationType_Guild_Enum as Deed } from "@/proxy/proto/GuildProto";
import { GuildModuleEventType as Event } from "./GuildModule";
import { GuildBasePanel } from "./guildScreens";
import { operate } from "./operate";

@RefClass
export class GuildApplicantListView extends bind(GuildBasePanel, {
  well: Widget,
  list: ScrollerListComponent,
  acceptAllBtn: CommonButtonComponent,
  rejectAllBtn: CommonButtonComponent,
}) {
  override skinName = "guild/prefabs/view/guildApplicantListView";

  override addEvents(): void {
    const { acceptAllBtn, rejectAllBtn } = this.ui;
    this.listen(this._module, Event.MemberUpdate, this.updateView);
    this.onPress(acceptAllBtn, () => operate(Deed.AgreeAll));
    this.onPress(rejectAllBtn, () => operate(Deed.RejectAll));
  }

  override updateView(): void {
    const { well, list, acceptAllBtn, rejectAllBtn } = this.ui;
    const { applicants } = this._module;
    list.replaceAll([...applicants]);
    const areMany = applicants.length > 1;
    for (const { node } of [acceptAllBtn, rejectAllBtn]) node.active = areMany;
    well.bottom = areMany ? 150 : 36;
  }
}
