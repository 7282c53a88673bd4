import { NameLO } from "@/config/player";
import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { PerformType } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { EditBox } from "@/engine/components/EditBox";
import { Node } from "@/engine/Node";
import type { Triple } from "@/config/table";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { HttpMgr } from "@/extension/http/HttpMgr";
import { i18n } from "@/extension/language/i18n";
import type { SentRequest } from "@/extension/socket/SentRequest";
import { bind } from "@/extension/view/ResBase";
import { PlayerInfoProxy } from "@/proxy/proxy/PlayerInfoProxy";
import { CheckedTexts } from "../chat/checkedTexts";
import { canPay } from "../common/entites/EntityDataLoader";
import { buyUnlessPending } from "../common/once";
import { fittingName } from "../common/randomNames";
import { PlayerModule } from "./PlayerModule";
import { PlayerModuleEventType } from "./PlayerModuleEventType";

/** Changes the player's name; the first change is free. */
@RefClass
export class ChangeRoleNamePanel extends bind(BasePanel, {
  input: EditBox,
  btn_random: GameButton,
  btn_cancel: GameButton,
  btn_confirm: ColorCostBtnComponent,
  lb_free: Node,
}) {
  override skinName = "player/prefabs/changeRoleNamePanel";
  private readonly texts = new CheckedTexts(() => this.root.activeInHierarchy);

  override addEvents(): void {
    const { input, btn_random, btn_cancel, btn_confirm } = this.ui;
    this.onPress(btn_random, () => {
      input.string = randomName(input.maxLength);
    });
    this.onPress(btn_cancel, this.close);
    this.onPress(btn_confirm, this.rename);
    this.listen(PlayerModule.Ins, PlayerModuleEventType.PlayerInfoUpdate, this.showCosts);
  }

  override updateView(): void {
    this.ui.input.string = "";
    this.showCosts();
  }

  private showCosts(): void {
    const { btn_confirm, lb_free } = this.ui;
    lb_free.active = !this.costs.length;
    btn_confirm.cost = this.costs;
  }

  /** Free until the player has chosen a name. */
  private get costs(): readonly Triple[] {
    return AgentMgr.Ins.loginGameR?.isCreated ? (ConfigMgr.getConstJson<Triple[]>("ChangeNameCosts") ?? []) : [];
  }

  private rename(): void {
    const name = this.ui.input.string.trim();
    if (!name) return PopMgr.Ins.show(i18n("请输入角色名字"));
    if (!HttpMgr.Ins.checkStrLegal(name, true)) return PopMgr.Ins.show(i18n("不能包含特殊字符"));
    if (name === PlayerModule.Ins.playerInfo?.name) return PopMgr.Ins.show(i18n("该名称已存在"));
    if (!canPay(this.costs)) return;
    const changeName = (): SentRequest | undefined => {
      let request: SentRequest | undefined;
      const isSent = buyUnlessPending("name", () => {
        request = PlayerInfoProxy.Ins.ChangeNameRequest({ name });
        return request;
      });
      if (isSent) this.close();
      return request;
    };
    const check = (): void => this.texts.send([{ text: name, refusal: "存在敏感词汇，修改失败" }], changeName);
    PlayerModule.Ins.checkTextVaild(name, check, PerformType.CheckTextValid);
  }
}

export const randomName = (maxLength = Infinity): string => fittingName(NameLO.rows, maxLength);
