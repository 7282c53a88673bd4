import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import type { Magical_GameDef_S2C as Magical } from "@/proxy/proto/GameDefProto";
import { ownRows } from "@/rules/rows";
import { fitsStar, isUntrained } from "@/rules/treasures";
import { openScreen } from "../common/openScreen";
import { copiesOf } from "../common/stacks";
import { demoTreasure } from "./demoTreasure";
import { MagicalDataLoader } from "./MagicalEntity";
import { MagicalModule } from "./MagicalModule";
import { type Material, type MaterialChoice, MaterialSelectPanel } from "./MaterialSelectPanel";
import { treasureRows } from "./treasureRows";

interface Choice extends MaterialChoice {
  magicalCode: number;
  excludeUuid: string;
}

/** Chooses the treasures spent on an entry's next level. */
@RefClass
export class MagicalUpStarItemSelectPanel extends MaterialSelectPanel<Choice> {
  static override demo(): Choice {
    const { code: magicalCode = 0, uuid: excludeUuid = "" } = demoTreasure().magicalInfo;
    return { chooseMap: new Set(), magicalCode, needNum: 1, excludeUuid, onMapUpdate: () => {} };
  }

  protected materials({ magicalCode, excludeUuid }: Choice): Material[] {
    const fitting = MagicalModule.Ins.wearable.filter(
      (treasure) => treasure.uuid !== excludeUuid && !treasure.heroUuid && fitsStar({ code: magicalCode }, treasure, ownRows),
    );
    fitting.sort((a, b) => Number(isUntrained(b)) - Number(isUntrained(a)) || (a.code ?? 0) - (b.code ?? 0));
    return fitting.flatMap((treasure) => treasureMaterials(treasure, isUntrained(treasure) ? undefined : i18n("已培养")));
  }
}

/** Returns a material for each copy of the treasure. */
export function treasureMaterials(treasure: Magical, lock?: string): Material[] {
  // A material's details have no buttons to train or wear it.
  const showDetails = (): void => openScreen("MagicalDetailPanel", { myMagicalUuid: treasure.uuid, notShowOperateBtn: true });
  const loader = Object.assign(MagicalDataLoader.of(treasure), { showDetails });
  // If nobody wears it, only its training can be what locks it.
  const refusal = treasure.heroUuid ? undefined : i18n("只能放入未培养的神器");
  return copiesOf(treasure).map((copy) => ({ copy, loader, attrs: treasureRows(treasure).entries, lock, refusal }));
}
