import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { EditBox } from "@/engine/components/EditBox";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { GuildProxy } from "@/proxy/proxy/GuildProxy";
import { CheckedTexts } from "../chat/checkedTexts";
import { noticeLength } from "./guildNames";
import { GuildBasePanel } from "./guildScreens";

@RefClass
export class GuildUpdateNoticeView extends bind(GuildBasePanel, { noticeEdt: EditBox, confirmBtn: CommonButtonComponent }) {
  override skinName = "guild/prefabs/view/guildUpdateNoticeView";
  private readonly texts = new CheckedTexts(() => this.root.activeInHierarchy);

  override addEvents(): void {
    this.onPress(this.ui.confirmBtn, this.confirm);
  }

  override updateView(): void {
    this.ui.noticeEdt.string = this._module.playerGuildDetail?.guild?.notice ?? "";
  }

  private confirm(): void {
    const text = this.ui.noticeEdt.string.trim();
    const limit = noticeLength();
    if (text.length > limit) return PopMgr.Ins.show(i18n`字数不得超过${limit}个`);
    if (!text) return PopMgr.Ins.show(i18n("请输入联盟公告"));
    this.texts.send([{ text }], ([notice]) => {
      const request = GuildProxy.Ins.SetNoticeRequest({ notice });
      this.whenDone(request, () => this._module.playerGuildDetail?.guild?.notice === notice, () => {
        PopMgr.Ins.show(i18n("修改成功"));
        this.close();
      });
      return request;
    });
  }
}
