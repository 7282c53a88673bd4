import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListView } from "@/component/ui/list/ListView";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { COLOR_CONFIG } from "@/core/constant/ClientEnum";
import { BasePanel } from "@/core/view/BasePanel";
import { parseColor } from "@/engine/color";
import { Json } from "@/extension/basecore/Json";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { IEntityDataLoader } from "../common/entites/entities";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";

export interface Chance {
  item: IEntityDataLoader;
  /** In hundredths of a percent, or a text to show as it is. */
  probability: number | string;
  /** Colour of the probability; white by default. */
  numColor?: string;
}

export interface ChanceGroup {
  color: number;
  /** Defaults to the quality's name. */
  name?: string;
  items: Chance[];
}

function setQualityColor(label: GameLabel, quality: number): void {
  label.node.color = parseColor(GeneralConfig.getColorByColor(quality));
}

/** One possible content of a box. */
@RefClass
export class ItemProbabilityItemComp extends bind(BaseComponent<Chance>, { bNode: BaseItem, lb_name: GameLabel, lb_prob: GameLabel }) {
  override setData(chance: Chance): void {
    super.setData(chance);
    const { bNode, lb_name, lb_prob } = this.ui;
    bNode.loader = chance.item;
    lb_name.string = chance.item.name;
    setQualityColor(lb_name, chance.item.color);
    lb_prob.string = typeof chance.probability === "string" ? chance.probability : `${Math.floor(chance.probability) / 100}%`;
    lb_prob.node.color = parseColor(chance.numColor ?? "#ffffff");
  }
}

/** The items of a quality, with their chances. */
@RefClass
export class ItemProbabilityComp extends bind(BaseComponent<ChanceGroup>, { color_type: GameLabel, items: ListView }) {
  override setData(group: ChanceGroup): void {
    super.setData(group);
    const { color_type, items } = this.ui;
    color_type.string = group.name ?? i18n(COLOR_CONFIG[group.color]?.name ?? "");
    setQualityColor(color_type, group.color);
    items.dataProvider = group.items;
  }
}

/** A box's probabilities, best quality first. */
@RefClass
export class BagItemProbabilityView extends bind(BasePanel, { ScrollView: ListView, lb_title: GameLabel }) {
  static override readonly demo = { dataString: "[[3,30000102,1,500],[3,31001005,5,1234],[1,1,50,3266],[3,30000001,100,5000]]" };

  override skinName = "bag/prefabs/view/bagItemProbabilityView";

  override updateView({ dataString, groups, title }: { dataString?: string; groups?: ChanceGroup[]; title?: string }): void {
    const { ScrollView: list, lb_title } = this.ui;
    lb_title.string = title ?? i18n("概率情报");
    list.dataProvider = groups ?? this.groupsOf(dataString);
    list.scrollView?.scrollToTop();
  }

  private groupsOf(dataString?: string): ChanceGroup[] {
    const rows = (Json.parse(dataString) ?? []) as [type: number, code: number, num: number, probability: number][];
    const groups = new Map<number, Chance[]>();
    for (const [type, code, num, probability] of rows) {
      const item = EntityDataLoader.Ins.getDataLoader({ type, code, num })!;
      groups.set(item.color, [...(groups.get(item.color) ?? []), { item, probability }]);
    }
    return [...groups].map(([color, items]): ChanceGroup => ({ color, items })).sort((a, b) => b.color - a.color);
  }
}
