import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { RuneCombineLO, type RuneCost, RuneLO } from "@/config/equip";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { RuneCombineCostType_Rune_Enum as CostType } from "@/proxy/proto/RuneProto";
import { RuneModule } from "./RuneModule";
import type { RuneRow } from "./RuneSelectView";

/** All runes that can be made. */
@RefClass
export class RuneCombineSelectView extends bind(BasePanel, { runeList: ScrollerListComponent }) {
  static override readonly demo = { confirmCb: (): void => {} };

  override skinName = "rune/prefabs/runeCombineSelectView";

  private confirmCb: (code: number) => void = () => {};

  override updateView({ confirmCb }: { confirmCb(code: number): void }): void {
    this.confirmCb = confirmCb;
    this.ui.runeList.dataProvider = RuneCombineLO.rows.map(({ code }): RuneRow => {
      const num = RuneModule.Ins.calculateCompoundNum(code);
      return { rune: { code }, count: i18n`可合成：${num}`, isUnavailable: !num, isRecipe: true, choose: () => this.choose(code) };
    });
  }

  private choose(code: number): void {
    this.confirmCb(code);
    this.close();
  }
}

interface Material {
  costCondition: RuneCost;
  /** Runes used by the other slots, by stack. */
  selectedRuneMap: ReadonlyMap<string, number>;
  confirmCb(uuid: string): void;
}

/** The runes that can fill a slot for which a recipe asks for a type and level. */
@RefClass
export class RuneCombineCostRuneSelectView extends bind(BasePanel, { runeList: ScrollerListComponent }) {
  static override readonly demo: Material = {
    costCondition: [CostType.TypeLevel, [1, 3, 1]],
    selectedRuneMap: new Map(),
    confirmCb: () => {},
  };

  override skinName = "rune/prefabs/runeCombineSelectView";

  override updateView({ costCondition, selectedRuneMap, confirmCb }: Material): void {
    const [kind, [type, level]] = costCondition;
    const fits = (code: number): boolean => {
      const row = RuneLO.get(code);
      return (kind as CostType) === CostType.TypeLevel && row?.type === type && row.level === level;
    };
    const stacks = new Map<number, { uuid: string; num: number }>();
    for (const { uuid = "", code = 0, num = 0, heroUuid } of RuneModule.Ins.runeList) {
      const freeNum = num - (selectedRuneMap.get(uuid) ?? 0);
      if (heroUuid || freeNum <= 0 || !fits(code)) continue;
      const stack = stacks.get(code);
      if (stack) stack.num += freeNum;
      else stacks.set(code, { uuid, num: freeNum });
    }
    const sortedStacks = [...stacks].sort(([codeA], [codeB]) => codeA - codeB);
    this.ui.runeList.dataProvider = sortedStacks.map(([code, { uuid, num }]): RuneRow => ({
      rune: { code },
      count: i18n`可选择：${num}`,
      isUnavailable: false,
      isRecipe: !!RuneCombineLO.get(code),
      choose: () => {
        confirmCb(uuid);
        this.close();
      },
    }));
  }
}
