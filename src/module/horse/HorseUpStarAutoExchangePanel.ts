import { RefClass } from "@/extension/basecore/ClassUtils";
import { type ChipExchange, ChipExchangePanel } from "../hero/views/ChipExchangePanel";
import { HorseModule } from "./HorseModule";

/** Exchanges crates for the missing parts of a vehicle or of its next star. */
@RefClass
export class HorseUpStarAutoExchangePanel extends ChipExchangePanel<{ horseCode: number }> {
  static override readonly demo = { horseCode: 190050001 };

  protected getExchange({ horseCode }: { horseCode: number }): ChipExchange {
    const { Ins } = HorseModule;
    const tips = Ins.getHorseByCode(horseCode) ? "升星" : "激活";
    return { universal: Ins.getHorseBox(horseCode), target: Ins.partsOf(horseCode)[0], tips };
  }
}
