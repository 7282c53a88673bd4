import type { Triple } from "@/config/table";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { NodeRecordEventType } from "@/core/nodeRecord/NodeRecordEventType";
import { NodeRecordMgr } from "@/core/nodeRecord/NodeRecordMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import type { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { GuildProxy } from "@/proxy/proxy/GuildProxy";
import { CheckedTexts } from "../chat/checkedTexts";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { GuildFlagPanel } from "./GuildFlagPanel";
import { GuildModuleEventType as Event } from "./GuildModule";
import { nameLength, noticeLength, randomGuildName } from "./guildNames";
import { Audience } from "./guildScreens";

@RefClass
export class GuildCreationView2 extends GuildFlagPanel {
  override readonly audience = Audience.Others;
  private readonly texts = new CheckedTexts(() => this.root.activeInHierarchy);
  private readonly costs = ConfigMgr.getConstJson<Triple[]>("GuildCreateCosts") ?? [];

  protected override get settings(): Node {
    return this.ui.founding;
  }

  override addEvents(): void {
    super.addEvents();
    const { nameEdt, random_name_btn } = this.ui;
    this.onPress(random_name_btn, () => {
      nameEdt.string = randomGuildName();
    });
    this.listen(this._module, Event.CreateGuildRResponse, () => {
      PopMgr.Ins.show(i18n("创建成功"));
      NodeRecordMgr.Ins.dispatchEvent(NodeRecordEventType.CreateGangs);
    });
  }

  override updateView(): void {
    super.updateView();
    const { lb_title, nameEdt, noticeEdt, confirmBtn } = this.ui;
    lb_title.string = i18n("创建联盟");
    nameEdt.maxLength = nameLength();
    nameEdt.string = randomGuildName();
    noticeEdt.string = i18n("欢迎加入，一起变强！");
    confirmBtn.string = i18n("创建联盟");
    if (this.costs.length) confirmBtn.cost = this.costs;
    else confirmBtn.showCondition("---");
  }

  protected override confirm(): void {
    const name = this.ui.nameEdt.string.trim();
    const notice = this.ui.noticeEdt.string.trim();
    const limit = noticeLength();
    if (!name) return PopMgr.Ins.show(i18n("请输入联盟名称"));
    if (!notice) return PopMgr.Ins.show(i18n("请输入联盟公告"));
    if (notice.length > limit) return PopMgr.Ins.show(i18n`字数不得超过${limit}个`);
    if (!EntityDataLoader.Ins.checkEnough(this.costs)) return PopMgr.Ins.show(i18n("道具不足"));
    const texts = [{ text: name, refusal: "名称存在敏感词汇，修改失败" }, { text: notice, refusal: "宣言存在敏感词汇，修改失败" }];
    const { icon } = this.background;
    const { avatar } = this.emblem;
    this.texts.send(texts, () => GuildProxy.Ins.CreateGuildRequest({ name, notice, icon, avatar }));
  }
}
