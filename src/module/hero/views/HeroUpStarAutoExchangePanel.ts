import { HeroLO } from "@/config/hero";
import type { Triple } from "@/config/table";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { HeroUtils } from "../HeroUtils";
import { type ChipExchange, ChipExchangePanel } from "./ChipExchangePanel";

export interface AutoExchange {
  heroCode: number;
  /** What is to be completed; a star's chips unless given. */
  targetItem?: Triple;
  /** What for. */
  tips?: string;
}

/** Completes what a hero's growth lacks from the chips that stand in for any of their colour. */
@RefClass
export class HeroUpStarAutoExchangePanel extends ChipExchangePanel<AutoExchange> {
  static override readonly demo: AutoExchange = { heroCode: 41000008 };

  protected find({ heroCode, targetItem, tips = "升星" }: AutoExchange): ChipExchange {
    const universal = HeroLO.get(heroCode) ? HeroUtils.getUniversalChip(heroCode) : 0;
    return { universal, target: targetItem ?? HeroUtils.getHeroUpStarCost(heroCode)[0], tips };
  }
}
