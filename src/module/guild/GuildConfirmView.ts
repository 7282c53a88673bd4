import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { TimerManager } from "@/core/manager/TimerManager";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import {
  EGuildOperationType_Guild_Enum as Deed, EGuildPositionType_Guild_Enum as Post, type GuildMember_Guild_S2C,
} from "@/proxy/proto/GuildProto";
import { GuildBasePanel } from "./guildScreens";
import { operate } from "./operate";

/** Confirms something that can't be undone. */
abstract class GuildConfirmView extends bind(GuildBasePanel, {
  text_lb: GameLabel,
  confirmBtn: CommonButtonComponent,
  cancelBtn: CommonButtonComponent,
}) {
  override skinName = "guild/prefabs/view/guildConfirmView";

  override addEvents(): void {
    const { confirmBtn, cancelBtn } = this.ui;
    this.onPress(cancelBtn, this.close);
    this.onPress(confirmBtn, this.confirm);
  }

  protected abstract confirm(): void;
}

@RefClass
export class GuildLeaveView extends GuildConfirmView {
  override updateView(): void {
    const { text_lb, confirmBtn } = this.ui;
    const waitTime = TimerManager.Ins.getFormatBySecond2(ConfigMgr.getConstValue("QuitGuildTimeLimit"));
    const isLastMember = this._module.memberCount <= 1;
    confirmBtn.node.active = !this.mustHandOver;
    if (this.mustHandOver) text_lb.string = i18n("退出前请先把联盟转让给其他成员");
    else if (isLastMember) text_lb.string = i18n("你是最后一名成员，退出后联盟将解散");
    else text_lb.string = i18n`退出联盟后，${waitTime}内无法加入其他联盟`;
  }

  protected override confirm(): void {
    operate(Deed.Quit);
  }

  private get mustHandOver(): boolean {
    const isPresident = this._module.playerGuild?.position === (Post.EGuildPositionTypePresident as number);
    return isPresident && this._module.memberList.length > 1;
  }
}

/** Confirms that the president hands the guild over to a member. */
@RefClass
export class GuildTransferringView extends GuildConfirmView {
  static override readonly demo: GuildMember_Guild_S2C = { baseInfo: { name: "Luna" } };
  private member: GuildMember_Guild_S2C = {};

  override updateView(member: GuildMember_Guild_S2C): void {
    this.member = member;
    this.ui.text_lb.string = i18n`确定把盟主转让给${member.baseInfo?.name ?? ""}吗？`;
  }

  protected override confirm(): void {
    operate(Deed.Transfer, this.member.baseInfo?.playerId).whenEnded(() => this.close());
  }
}
