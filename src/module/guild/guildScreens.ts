import { UIMgr } from "@/core/manager/UIMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { BaseView } from "@/core/view/BaseView";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { openScreen } from "../common/openScreen";
import { GuildModule, GuildModuleEventType as Event } from "./GuildModule";

/** Who has use for a screen. */
export enum For {
  Members,
  /** Those without a guild. */
  Others,
}

/** Closes a screen once it's no longer for the player; who has joined a guild comes into its hall. */
function leave(view: BaseView & { readonly isFor: For }): void {
  const { isJoinGuild } = GuildModule.Ins;
  if (isJoinGuild === (view.isFor === For.Members)) return;
  view.close();
  if (isJoinGuild && !UIMgr.Ins.isOpen("GuildMainView")) openScreen("GuildMainView");
}

@RefClass
export class GuildBasePanel extends BasePanel {
  readonly isFor: For = For.Members;
  protected readonly _module = GuildModule.Ins;

  override bindClose(): void {
    super.bindClose();
    this.listen(GuildModule.Ins, Event.GuildPlayerGuildUpdate, () => leave(this));
  }
}

@RefClass
export class GuildBaseView extends BaseView {
  readonly isFor: For = For.Members;
  protected readonly _module = GuildModule.Ins;

  override bindClose(): void {
    super.bindClose();
    this.listen(GuildModule.Ins, Event.GuildPlayerGuildUpdate, () => leave(this));
  }
}
