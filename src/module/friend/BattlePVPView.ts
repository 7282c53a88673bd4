import { RefClass } from "@/extension/basecore/ClassUtils";
import { EBattleType_Battle_Enum } from "@/proxy/proto/BattleProto";
import { makeDemoBattle } from "../battle/demoBattle";
import { BattleShellView } from "../battle/view/BattleShellView";
import { openScreen } from "../common/openScreen";

const battleType = EBattleType_Battle_Enum.EBattleTypePvP;

/** Screen of a friendly battle between two players. */
@RefClass
export class BattlePVPView extends BattleShellView {
  static override readonly demo = (): object => {
    makeDemoBattle(battleType);
    return { battleType };
  };

  static show(): void {
    openScreen(BattlePVPView, { battleType });
  }
}
