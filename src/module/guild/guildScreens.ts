import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { BaseView } from "@/core/view/BaseView";
import { type AnyClass, RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { EGuildPositionType_Guild_Enum as Post } from "@/proxy/proto/GuildProto";
import { openScreen } from "../common/openScreen";
import { GuildModule, GuildModuleEventType as Event } from "./GuildModule";

/** Players for whom a screen is made. */
export enum Audience {
  Members,
  /** Players without a guild. */
  Others,
}

/** Closes a screen that isn't meant for the player any more. New members get to the guild's main screen. */
function ofGuild<B extends AnyClass<BaseView>>(Base: B) {
  abstract class Screen extends Base {
    readonly audience: Audience = Audience.Members;
    protected readonly _module = GuildModule.Ins;

    override bindClose(): void {
      super.bindClose();
      this.listen(GuildModule.Ins, Event.GuildPlayerGuildUpdate, this.#check);
    }

    #check(): void {
      const { isJoinGuild } = GuildModule.Ins;
      if (isJoinGuild === (this.audience === Audience.Members)) return;
      this.close();
      if (!isJoinGuild || UIMgr.Ins.isOpen("GuildMainView")) return;
      openScreen("GuildMainView");
      const isFounder = GuildModule.Ins.playerGuild?.position === (Post.EGuildPositionTypePresident as number);
      if (!isFounder) PopMgr.Ins.show(i18n("欢迎加入联盟！"));
    }
  }
  return Screen;
}

@RefClass
export class GuildBasePanel extends ofGuild(BasePanel) {}

@RefClass
export class GuildBaseView extends ofGuild(BaseView) {}
