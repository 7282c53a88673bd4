import { PopMgr } from "@/core/popMessage/PopMgr";
import type { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { Outcome, type SentRequest } from "@/extension/socket/SentRequest";
import { GuildProxy } from "@/proxy/proxy/GuildProxy";
import { GuildFlagPanel } from "./GuildFlagPanel";

/** Changes the guild's requirements for new members, and its flag. */
@RefClass
export class GuildUpdateRecruitmentView2 extends GuildFlagPanel {
  protected override get settings(): Node {
    return this.ui.recruiting;
  }

  override updateView(): void {
    super.updateView();
    const { requireEdt, confirmBtn } = this.ui;
    requireEdt.string = String(this.guild.requireInfo?.requireFightCap ?? 0);
    confirmBtn.string = i18n("保 存");
    confirmBtn.cost = undefined;
  }

  protected override confirm(): void {
    const { icon } = this.background;
    const { avatar } = this.emblem;
    const requireFightCap = Math.floor(Number(this.ui.requireEdt.string)) || 0;
    if (requireFightCap < 0) return PopMgr.Ins.show(i18n("请输入正确的战力"));
    const { guild } = this;
    const isNewRequirement = requireFightCap !== (guild.requireInfo?.requireFightCap ?? 0);
    const isNewFlag = icon !== guild.icon || avatar !== guild.avatar;
    if (!isNewRequirement && !isNewFlag) return this.close();
    const requests: SentRequest[] = [];
    if (isNewRequirement) requests.push(GuildProxy.Ins.ModifyRequireRequest({ requireFightCap }));
    if (isNewFlag) requests.push(GuildProxy.Ins.ChangeAvatarRequest({ icon, avatar }));
    const isSaved = (): boolean => {
      const { icon: savedIcon, avatar: savedAvatar, requireInfo } = this.guild;
      return savedIcon === icon && savedAvatar === avatar && (requireInfo?.requireFightCap ?? 0) === requireFightCap;
    };
    let isOver = false;
    const closeOnceDone = (): void => {
      if (isOver || (requests.some(({ outcome }) => outcome !== Outcome.Reply) && !isSaved())) return;
      isOver = true;
      PopMgr.Ins.show(i18n("修改成功"));
      this.close();
    };
    for (const request of requests) this.whenDone(request, isSaved, closeOnceDone);
  }

  private get guild() {
    return this._module.playerGuildDetail?.guild ?? {};
  }
}
