import { ListView } from "@/component/ui/list/ListView";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { potentialOf } from "@/rules/heroGrowth";
import { ownRows } from "@/rules/rows";

interface Line {
  name: string;
  value: string;
  addValue?: string;
}

@RefClass
export class HeroPotentialityAttrItem extends bind(BaseComponent<Line>, { lb_attr: GameLabel, lb_value: GameLabel, lb_add: GameLabel }) {
  override setData(line: Line): void {
    super.setData(line);
    this.ui.lb_attr.string = line.name;
    this.ui.lb_value.string = line.value;
    this.ui.lb_add.string = line.addValue ?? "";
  }
}

/** All bonuses of a hero's potential. */
@RefClass
export class HeroPotentialityAttrView extends bind(BasePanel, { lb_level: GameLabel, lines: ListView }) {
  static override readonly demo: Hero = { code: 41000840, fosterLevel: 2 };

  override skinName = "hero/prefabs/heroPotentialityAttrView";
  // A tap anywhere closes it.
  override isBlockInputEvents = false;

  override updateView(hero: Hero): void {
    const potential = potentialOf(hero, ownRows);
    if (!potential) return;
    const { row, level, values } = potential;
    this.ui.lb_level.string = i18n`【潜能等级】 Lv.${level}`;
    const caps = values.map(({ type, value, cap }): Line => ({
      name: i18n`${GeneralConfig.getAttrName(type)}上限：`,
      value: String(value),
      addValue: i18n`(上限${cap})`,
    }));
    const bonuses = row.upgradeAttr.map(([type, value]): Line => ({
      name: i18n`${GeneralConfig.getAttrName(type)}：`,
      value: `+${GeneralConfig.getAttrValueStr(type, value)}`,
    }));
    this.ui.lines.dataProvider = [...caps, ...bonuses];
  }
}
