import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import type { Triple } from "@/config/table";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { playOnce } from "@/extension/game/playOnce";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { SReward_GameDef_S2C as Reward } from "@/proxy/proto/GameDefProto";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { openScreen } from "../common/openScreen";
import { ResourceBarComponent } from "../common/ResourceBarComponent";
import { ToyTransformSelectView, transformed } from "./SelectViews";
import { TransformKind, type TransformTarget } from "./Targets";

/** Constants with the price of a reset. */
const COSTS = {
  [TransformKind.Toy]: "HeroArtifactRollbackCosts",
  [TransformKind.Magical]: "MagicalReformRollBackCosts",
};
const KINDS = [TransformKind.Toy, TransformKind.Magical];
/** How far the selected item floats up and down, in pixels. */
const FLOAT = 30;

/** Shows what resetting a transformation refunds, then resets it. */
@RefClass
export class ToyTransformResetView extends bind(BasePanel, {
  resourceBar: ResourceBarComponent,
  btn_item: GameButton,
  add: Node,
  item: BaseItem,
  lb_name: GameLabel,
  effect: GameSpine,
  rewards: ScrollerListComponent,
  lb_empty: Node,
  btn_reset: ColorCostBtnComponent,
}) {
  override skinName = "toyTransform/prefabs/toyTransformResetView";
  /** The selected target, once its refund is known. */
  private target: TransformTarget | undefined;
  /** The target whose refund was requested last. */
  private requestedTarget: TransformTarget | undefined;
  private isResetting = false;

  override addEvents(): void {
    const { btn_item, btn_reset } = this.ui;
    this.onPress(btn_item, this.choose);
    this.onPress(btn_reset, this.sureReset);
  }

  override updateView(): void {
    this.isResetting = false;
    this.ui.effect.source = "";
    this.requestedTarget = undefined;
    this.show(undefined, []);
  }

  private get cost(): Triple {
    return ConfigMgr.getConstJson<Triple[]>(COSTS[this.target?.kind ?? TransformKind.Toy])![0]!;
  }

  private show(target: TransformTarget | undefined, rewards: Reward[]): void {
    this.target = target;
    const { resourceBar, add, item, lb_name, lb_empty, btn_reset } = this.ui;
    const [type, code, num] = this.cost;
    resourceBar.setData({ data: [[type, code]] });
    btn_reset.cost = { type, code, num: target ? num : 0 };
    btn_reset.node.active = !!target;
    UIUtils.showPlus(add, !target, { blinks: KINDS.flatMap(this.candidates).some(({ record }) => !record.heroUuid) });
    stopTweens(item.node);
    Object.assign(item.node, { active: !!target, y: 0 });
    Object.assign(item, { isShowNumLabel: false, loader: target?.loader ?? null });
    lb_name.string = target?.loader.name ?? "";
    if (target) tween(item.node).to(1, { y: FLOAT }).to(1, { y: 0 }).repeat().start();
    lb_empty.active = !rewards.length;
    this.ui.rewards.replaceAll(rewards);
  }

  private readonly candidates = (kind: TransformKind): TransformTarget[] =>
    transformed(kind).filter(({ uuid }) => uuid !== this.target?.uuid);

  private choose(): void {
    if (this.isResetting) return;
    if (!KINDS.flatMap(this.candidates).length) {
      return PopMgr.Ins.show(this.target ? i18n("当前无可以切换的物品") : i18n("当前无可以重置的物品"));
    }
    openScreen(ToyTransformSelectView, {
      candidates: this.candidates,
      tips: ["", ""],
      wornTips: [i18n("已穿戴的玩具不可进行重置"), i18n("已穿戴的神器不可进行重置")],
      onClick: (target: TransformTarget) => {
        this.requestedTarget = target;
        target.preview((rewards) => {
          if (target === this.requestedTarget) this.show(target, rewards);
        });
      },
    });
  }

  private sureReset(): void {
    const { target, isResetting, cost: [type, code, num] } = this;
    if (isResetting) return;
    if (!target) return PopMgr.Ins.show(i18n("请选择玩具"));
    const loader = EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code)!;
    if (loader.hasNum < num) return PopMgr.Ins.show(i18n`${loader.name}不足`);
    this.isResetting = true;
    const { effect } = this.ui;
    effect.source = "heroTransform/new_spine/ui_tpcg/ui_tpcg";
    this.undo(playOnce(effect, "ui_tpcg_chuxian_02", () => {
      effect.source = "";
      const request = target.reset().whenEnded(() => {
        this.isResetting = false;
      });
      const isReset = (): boolean => transformed(target.kind).every(({ uuid }) => uuid !== target.uuid);
      this.whenDone(request, isReset, () => this.updateView());
    }));
  }
}
