import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import { type Apply_Guild_S2C, EGuildOperationType_Guild_Enum as Deed } from "@/proxy/proto/GuildProto";
import { GuildPlayerRow } from "./GuildPlayerRow";
import { operate } from "./operate";

/** Row of an applicant. */
@RefClass
export class ApplyItemComp extends bind(GuildPlayerRow, { rejectBtn: CommonButtonComponent, acceptBtn: CommonButtonComponent }) {
  override onEnable(): void {
    super.onEnable();
    const id = (): number => (this.data as Apply_Guild_S2C).baseInfo?.playerId ?? 0;
    this.onPress(this.ui.acceptBtn, () => operate(Deed.AgreeJoin, id()));
    this.onPress(this.ui.rejectBtn, () => operate(Deed.RejectJoin, id()));
  }

  override setData(application: Apply_Guild_S2C): void {
    super.setData(application);
    this.showBaseInfo(application.baseInfo ?? {});
  }
}
