import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { RuneLO } from "@/config/equip";
import { ActCodeEnum } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { showOnce } from "@/extension/game/playOnce";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { Rune_GameDef_S2C as Rune } from "@/proxy/proto/GameDefProto";
import { ATTR_CHOICE_LEVEL, replacement } from "@/rules/activity/replacement";
import { canPay } from "../../common/entites/EntityDataLoader";
import { openScreen } from "../../common/openScreen";
import { HeroRuneDataLoader } from "../../rune/RuneEntity";
import { RuneModule } from "../../rune/RuneModule";
import { activity } from "../ActivityConfig";
import { ActivityModule, ActivityModuleEventType } from "../ActivityModule";
import { ActivityBaseView } from "../base/ActivityBaseView";
import { ActView338RuneSelect, RuneSelect_Type } from "./ActView338RuneSelect";
import { RuneChoice } from "./RuneChoice";

interface Slot {
  mask: Node;
  plus: Node;
  item: BaseItem;
  label: GameLabel;
}

/** Shows a rune in its slot, or a hint in the empty slot. */
function fillSlot({ mask, plus, item, label }: Slot, rune: Rune | undefined, hint: string): void {
  const loader = rune ? HeroRuneDataLoader.of(rune) : null;
  mask.active = !rune;
  UIUtils.showPlus(plus, !rune);
  item.node.active = !!rune;
  item.isShowNumLabel = false;
  item.loader = loader;
  label.node.color = 0xffffff;
  label.string = hint;
  if (loader) UIUtils.showName(label, loader);
}

/** Exchanges a rune for one of another kind and the same level. */
@RefClass
export class ActView338 extends bind(ActivityBaseView<typeof replacement>, {
  origin: GameButton, item_mask0: Node, img_add_0: Node, originRuneItem: BaseItem, lb_origin: GameLabel,
  target: GameButton, item_mask1: Node, img_add_1: Node, targetRuneItem: BaseItem, lb_target: GameLabel,
  successSpine: GameSpine, btn_replace: ColorCostBtnComponent,
}) {
  /** Uuid of the rune for which the slots were last drawn. */
  private drawnUuid = "";
  private isPlaying = false;

  override addEvents(): void {
    super.addEvents();
    const { origin, target, btn_replace } = this.ui;
    this.onPress(origin, () => this.pick(RuneSelect_Type.Put_On));
    this.onPress(target, () => {
      if (this.origin) this.pick(RuneSelect_Type.Select);
      else PopMgr.Ins.show(i18n("未放入符文"));
    });
    this.onPress(btn_replace, this.replace);
    // RuneChoice raises this event without a code.
    this.listen(ActivityModule.Ins, ActivityModuleEventType.DATA_UPDATE, (_event, [code]) => {
      if (!code) this.draw();
    });
  }

  private get origin(): Rune | undefined {
    return RuneModule.Ins.getRuneByUuid(RuneChoice.Ins.actOriginRuneUuid);
  }

  override draw(): void {
    const { origin, ui } = this;
    const { uuid = "", code } = origin ?? {};
    if (uuid !== this.drawnUuid) {
      this.drawnUuid = uuid;
      RuneChoice.Ins.actTargetRuneCode = 0;
    }
    const targetCode = RuneChoice.Ins.actTargetRuneCode;
    const target = origin && targetCode && targetCode !== code ? { code: targetCode } : undefined;
    const originSlot = { mask: ui.item_mask0, plus: ui.img_add_0, item: ui.originRuneItem, label: ui.lb_origin };
    const targetSlot = { mask: ui.item_mask1, plus: ui.img_add_1, item: ui.targetRuneItem, label: ui.lb_target };
    fillSlot(originSlot, origin, i18n("放入符文"));
    fillSlot(targetSlot, target, i18n("选择目标"));
    ui.btn_replace.cost = this.config.cost;
  }

  private pick(runeSelectType: RuneSelect_Type): void {
    if (this.isPlaying) return;
    openScreen(ActView338RuneSelect, { type: 0, runeSelectType });
  }

  private replace(): void {
    const { origin, config: { type, cost } } = this;
    const { actTargetRuneCode: targetCode, actSelectAttr: chosenAttr } = RuneChoice.Ins;
    const levelOf = (code = 0): number => RuneLO.get(code)?.level ?? 0;
    if (this.isPlaying || this.isBusy || !canPay(cost)) return;
    if (!origin || !targetCode) return PopMgr.Ins.show(i18n("请正确放入符文"));
    if (levelOf(origin.code) >= ATTR_CHOICE_LEVEL && !chosenAttr) return PopMgr.Ins.show(i18n("请先选择6级符文自选属性"));
    if (targetCode === origin.code) return PopMgr.Ins.show(i18n("不能置换同等级的同类符文"));
    if (levelOf(targetCode) !== levelOf(origin.code)) return PopMgr.Ins.show(i18n("请选择相同等级的符文"));
    const args = { type: type || Entity.EEntityTypeRune, replacementInfo: [{ uuid: origin.uuid, code: targetCode, chosenAttr }] };
    this.isPlaying = true;
    const stop = showOnce(this.ui.successSpine, "ui_fwjh_hc", () => {
      this.isPlaying = false;
      this.operate(args, (reward) => {
        Object.assign(RuneChoice.Ins, { actOriginRuneUuid: "", actTargetRuneCode: 0, actSelectAttr: 0 });
        reward.show();
      });
    });
    this.undo(() => {
      stop();
      this.isPlaying = false;
    });
  }
}

activity(replacement)([Act.Replacement, ActCodeEnum.Act2338, Act.LanternReplacement], {
  view: ActView338, bar: ({ config: { cost } }) => cost,
});
