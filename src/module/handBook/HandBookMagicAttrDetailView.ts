import { ListView } from "@/component/ui/list/ListView";
import { MagicalLO, MagicalPoolLO, MagicalUpstarLO } from "@/config/equip";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { COLOR_2_FONT_COLOR } from "@/core/constant/ClientEnum";
import { BasePanel } from "@/core/view/BasePanel";
import { parseColor } from "@/engine/color";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import { MAX_STAR } from "@/rules/treasures";

interface EntryPreview {
  name: string;
  value1: string;
  valueMax: string;
  color: number;
}

/** Row of an attribute, with its value without stars and with all. */
@RefClass
export class HandBookMagicAttrComp extends bind(BaseComponent<EntryPreview>, {
  lb_name: GameLabel,
  lb_value1: GameLabel,
  lb_valueMax: GameLabel,
}) {
  override setData({ name, value1, valueMax, color }: EntryPreview): void {
    const { lb_name, lb_value1, lb_valueMax } = this.ui;
    lb_name.string = name;
    lb_value1.string = value1;
    lb_valueMax.string = valueMax;
    lb_valueMax.node.color = parseColor(COLOR_2_FONT_COLOR[color] ?? "#ffffff");
  }
}

/** Lists all attributes and skills that a treasure's entries can have. */
@RefClass
export class HandBookMagicAttrDetailView extends bind(BasePanel, { attrList: ListView, skillGroup: Node, skillList: ListView }) {
  static override readonly demo = { magicalCode: 80000002 };

  override skinName = "handBook/prefabs/view/handBookMagicAttrDetailView";

  override updateView({ magicalCode }: { magicalCode: number }): void {
    const { color = 0, initEntryNum } = MagicalLO.get(magicalCode) ?? {};
    const ids = MagicalPoolLO.rows.filter(({ poolId }) => poolId === initEntryNum?.[0]).map(({ id }) => id);
    const [first, last] = [new Map<number, number>(), new Map<number, number>()];
    const skills: { code: number }[] = [];
    for (const row of ids.flatMap((id) => MagicalUpstarLO.rows.filter(({ code }) => code === id))) {
      const { skill, level, attr: [[type, value] = [0, 0]] } = row;
      const sums = level === MAX_STAR ? last : level ? undefined : first;
      if (!skill) sums?.set(type, (sums.get(type) ?? 0) + value);
      else if (level === MAX_STAR) skills.push({ code: skill });
    }
    const { attrList, skillGroup, skillList } = this.ui;
    const textOf = (type: number, value = 0): string => `+${GeneralConfig.getAttrValueStr(type, value, 2)}`;
    attrList.dataProvider = Array.from(first, ([type, value]): EntryPreview => {
      return { name: GeneralConfig.getAttrName(type), value1: textOf(type, value), valueMax: textOf(type, last.get(type)), color };
    });
    skillGroup.active = skills.length > 0;
    skillList.dataProvider = skills;
  }
}
