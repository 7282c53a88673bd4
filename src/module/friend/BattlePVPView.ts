import { UIMgr } from "@/core/manager/UIMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { UILayerType } from "@/extension/view/ViewEnums";
import { EBattleType_Battle_Enum } from "@/proxy/proto/BattleProto";
import { showcase } from "../battle/demoBattle";
import { BattleShellView } from "../battle/view/BattleShellView";

const battleType = EBattleType_Battle_Enum.EBattleTypePvP;

/** Shows how two players try each other's strength. */
@RefClass
export class BattlePVPView extends BattleShellView {
  static override readonly demo = (): object => (showcase(battleType), { battleType });

  static show(): void {
    UIMgr.Ins.open(BattlePVPView, UILayerType.View, { battleType });
  }
}
