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

/** Returns the sums of the first attributes by type, without the rows of skills. */
function sumAttrs(rows: readonly MagicalUpstarLO[]): Map<number, number> {
  const sums = new Map<number, number>();
  for (const { skill, attr } of rows) {
    const [type, value] = attr[0] ?? [0, 0];
    if (!skill) sums.set(type, (sums.get(type) ?? 0) + value);
  }
  return sums;
}

/** Lists all attributes and skills that a treasure's entries can have. */
@RefClass
export class HandBookMagicAttrDetailView extends bind(BasePanel, { attrList: ListView, skillGroup: Node, skillList: ListView }) {
  static override readonly demo = { magicalCode: 80000002 };

  override skinName = "handBook/prefabs/view/handBookMagicAttrDetailView";

  override updateView({ magicalCode }: { magicalCode: number }): void {
    const { color = 0, initEntryNum } = MagicalLO.get(magicalCode) ?? {};
    const [entryPool] = initEntryNum ?? [];
    const entryIds = MagicalPoolLO.rows.filter(({ poolId }) => poolId === entryPool).map(({ id }) => id);
    const entryRows = entryIds.flatMap((id) => MagicalUpstarLO.rows.filter(({ code }) => code === id));
    const firstRows = entryRows.filter(({ level }) => !level);
    const lastRows = entryRows.filter(({ level }) => level === MAX_STAR);
    const lastValues = sumAttrs(lastRows);
    const skills = lastRows.filter(({ skill }) => skill).map(({ skill }) => ({ code: skill }));
    const { attrList, skillGroup, skillList } = this.ui;
    const textOf = (type: number, value = 0): string => `+${GeneralConfig.getAttrValueStr(type, value, 2)}`;
    attrList.dataProvider = Array.from(sumAttrs(firstRows), ([type, value]): EntryPreview => {
      return { name: GeneralConfig.getAttrName(type), value1: textOf(type, value), valueMax: textOf(type, lastValues.get(type)), color };
    });
    skillGroup.active = skills.length > 0;
    skillList.dataProvider = skills;
  }
}
