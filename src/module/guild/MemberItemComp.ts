import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EGuildPositionType_Guild_Enum as Post, type GuildMember_Guild_S2C } from "@/proxy/proto/GuildProto";
import { PlayerModule } from "../player/PlayerModule";
import { GuildModule, GuildModuleEventType as Event } from "./GuildModule";
import { GuildPlayerRow } from "./GuildPlayerRow";
import { POSTS } from "./posts";

/** Row of a member with their post, and a button that opens the menu for them. */
@RefClass
export class MemberItemComp extends bind(GuildPlayerRow, {
  offcial_img: GameSprite,
  offcial_lb: GameLabel,
  openOperationBtn: GameButton,
}) {
  override onEnable(): void {
    super.onEnable();
    this.onPress(this.ui.openOperationBtn, () =>
      GuildModule.Ins.dispatchEvent(Event.SelectGuildMemberOperateBtn, this.data as GuildMember_Guild_S2C, this.ui.openOperationBtn.node),
    );
  }

  override setData(member: GuildMember_Guild_S2C): void {
    super.setData(member);
    const { offcial_img, offcial_lb, openOperationBtn } = this.ui;
    const { baseInfo = {}, position = 0 } = member;
    const myPosition = GuildModule.Ins.playerGuild?.position ?? 0;
    this.showBaseInfo(baseInfo);
    offcial_img.source = POSTS[position]?.icon ?? "";
    offcial_img.node.active = position in POSTS;
    offcial_lb.string = i18n(POSTS[position]?.name ?? "");
    openOperationBtn.node.active = myPosition > Post.EGuildPositionTypeOridinary && baseInfo.playerId !== PlayerModule.Ins.playerId;
  }
}
