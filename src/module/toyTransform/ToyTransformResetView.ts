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
import { ToyTransformSelectView, transformed } from "./selectViews";
import { TransformKind, type TransformTarget } from "./targets";

const COSTS = ["HeroArtifactRollbackCosts", "MagicalReformRollBackCosts"];
const KINDS = [TransformKind.Toy, TransformKind.Magical];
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
  private picked: TransformTarget | undefined;
  private wanted: TransformTarget | undefined;
  private isResetting = false;

  override addEvents(): void {
    const { btn_item, btn_reset } = this.ui;
    this.onPress(btn_item, this.choose);
    this.onPress(btn_reset, this.sureReset);
  }

  override updateView(): void {
    this.isResetting = false;
    this.ui.effect.source = "";
    this.wanted = undefined;
    this.show(undefined, []);
  }

  private get cost(): Triple {
    return ConfigMgr.getConstJson<Triple[]>(COSTS[this.picked?.kind ?? TransformKind.Toy]!)![0]!;
  }

  private show(picked: TransformTarget | undefined, rewards: Reward[]): void {
    this.picked = picked;
    const { resourceBar, add, item, lb_name, lb_empty, btn_reset } = this.ui;
    const [type, code, num] = this.cost;
    resourceBar.setData({ data: [[type, code]] });
    btn_reset.cost = { type, code, num: picked ? num : 0 };
    btn_reset.node.active = !!picked;
    UIUtils.showPlus(add, !picked, { blinks: KINDS.flatMap(this.candidates).some(({ record }) => !record.heroUuid) });
    stopTweens(item.node);
    Object.assign(item.node, { active: !!picked, y: 0 });
    Object.assign(item, { isShowNumLabel: false, loader: picked?.loader ?? null });
    lb_name.string = picked?.loader.name ?? "";
    if (picked) tween(item.node).to(1, { y: FLOAT }).to(1, { y: 0 }).repeat().start();
    lb_empty.active = !rewards.length;
    this.ui.rewards.replaceAll(rewards);
  }

  private readonly candidates = (kind: TransformKind): TransformTarget[] =>
    transformed(kind).filter(({ uuid }) => uuid !== this.picked?.uuid);

  private choose(): void {
    if (this.isResetting) return;
    if (!KINDS.flatMap(this.candidates).length)
      return PopMgr.Ins.show(this.picked ? i18n("当前无可以切换的物品") : i18n("当前无可以重置的物品"));
    openScreen(ToyTransformSelectView, {
      offered: this.candidates,
      tips: ["", ""],
      worn: [i18n("已穿戴的玩具不可进行重置"), i18n("已穿戴的神器不可进行重置")],
      onClick: (target: TransformTarget) => {
        this.wanted = target;
        target.preview((rewards) => target === this.wanted && this.show(target, rewards));
      },
    });
  }

  private sureReset(): void {
    const { picked, isResetting, cost: [type, code, num] } = this;
    if (isResetting) return;
    if (!picked) return PopMgr.Ins.show(i18n("请选择玩具"));
    const loader = EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code)!;
    if (loader.hasNum < num) return PopMgr.Ins.show(i18n`${loader.name}不足`);
    this.isResetting = true;
    const { effect } = this.ui;
    effect.source = "heroTransform/new_spine/ui_tpcg/ui_tpcg";
    this.undo(playOnce(effect, "ui_tpcg_chuxian_02", () => {
      effect.source = "";
      const asked = picked.reset().whenEnded(() => (this.isResetting = false));
      this.whenDone(asked, () => transformed(picked.kind).every(({ uuid }) => uuid !== picked.uuid), () => this.updateView());
    }));
  }
}
