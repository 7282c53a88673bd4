import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import type { Triple } from "@/config/table";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { EditBox } from "@/engine/components/EditBox";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { GuildProxy } from "@/proxy/proxy/GuildProxy";
import { CheckedTexts } from "../chat/checkedTexts";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { nameLength, randomGuildName } from "./guildNames";
import { GuildBasePanel } from "./guildScreens";

@RefClass
export class GuildUpdateNameView extends bind(GuildBasePanel, {
  nameEdt: EditBox,
  random_name_btn: GameButton,
  confirmBtn: ColorCostBtnComponent,
}) {
  override skinName = "guild/prefabs/view/guildUpdateNameView";
  private readonly texts = new CheckedTexts(() => this.root.activeInHierarchy);
  private readonly costs = ConfigMgr.getConstJson<Triple[]>("GuildRenameCosts") ?? [];

  override addEvents(): void {
    const { nameEdt, random_name_btn, confirmBtn } = this.ui;
    this.onPress(random_name_btn, () => {
      nameEdt.string = randomGuildName();
    });
    this.onPress(confirmBtn, this.confirm);
  }

  override updateView(): void {
    const { nameEdt, confirmBtn } = this.ui;
    nameEdt.maxLength = nameLength();
    nameEdt.string = "";
    confirmBtn.cost = this.costs;
  }

  private confirm(): void {
    const text = this.ui.nameEdt.string.trim();
    if (!EntityDataLoader.Ins.checkEnough(this.costs)) return PopMgr.Ins.show(i18n("材料不足"));
    if (!text) return PopMgr.Ins.show(i18n("请输入联盟名称"));
    this.texts.send([{ text, refusal: "存在敏感词汇，修改失败" }], ([name]) => {
      const request = GuildProxy.Ins.ChangeNameRequest({ name });
      this.whenDone(request, () => this._module.playerGuildDetail?.guild?.name === name, () => {
        PopMgr.Ins.show(i18n("修改成功"));
        this.close();
      });
      return request;
    });
  }
}
