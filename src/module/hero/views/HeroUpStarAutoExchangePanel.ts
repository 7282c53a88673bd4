import { HeroLO } from "@/config/hero";
import type { Triple } from "@/config/table";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { HeroUtils } from "../HeroUtils";
import { type ChipExchange, ChipExchangePanel } from "./ChipExchangePanel";

export interface AutoExchange {
  heroCode: number;
  /** The missing item, with the number that is needed; by default the chips for the next star. */
  targetItem?: Triple;
  /** Name of the upgrade. */
  tips?: string;
}

/** Exchanges universal chips for those that a hero's upgrade lacks. */
@RefClass
export class HeroUpStarAutoExchangePanel extends ChipExchangePanel<AutoExchange> {
  static override readonly demo: AutoExchange = { heroCode: 41000008 };

  protected getExchange({ heroCode, targetItem, tips = "升星" }: AutoExchange): ChipExchange {
    const universal = HeroLO.get(heroCode) ? HeroUtils.getUniversalChip(heroCode) : 0;
    return { universal, target: targetItem ?? HeroUtils.getHeroUpStarCost(heroCode)[0], tips };
  }
}
