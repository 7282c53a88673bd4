import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import type { Triple } from "@/config/table";
import { GeneralConfig, type RewardRecord } from "@/core/config/GeneralConfig";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameSpine } from "@/extension/game/GameSpine";
import { bind } from "@/extension/view/ResBase";

export interface LuckyCell {
  info: RewardRecord | undefined;
  /** Counted from 1. */
  index: number;
  position?: readonly [x: number, y: number];
}

/** The cells of a board of rewards, each at its place. */
export const cellsOf = (rewards: readonly (readonly Triple[])[], positions: readonly (readonly [number, number])[]): LuckyCell[] =>
  rewards.map(([reward], i) => ({ info: GeneralConfig.entityOf(reward), index: i + 1, position: positions[i] }));

/** A reward on a board, which lights up when it's hit. */
@RefClass
export class LuckyTableItemComp extends bind(ListItemRenderComponent<LuckyCell>, { pop: Node, item: BaseItem, light: GameSpine }) {
  override setData(cell: LuckyCell): void {
    super.setData(cell);
    const { item, light } = this.ui;
    this.reset();
    light.node.active = false;
    if (cell.position) this.node.setPosition(...cell.position);
    item.data = cell.info;
  }

  flash(): void {
    const { pop, light } = this.ui;
    this.reset();
    light.node.active = true;
    light.restart("flash");
    tween(pop).to(0.1, { scaleX: 1.3, scaleY: 1.3 }).to(0.25, { scaleX: 1, scaleY: 1 }).start();
  }

  private reset(): void {
    const { pop } = this.ui;
    stopTweens(pop);
    Object.assign(pop, { scaleX: 1, scaleY: 1 });
  }

  override onDisable(): void {
    this.reset();
  }
}
