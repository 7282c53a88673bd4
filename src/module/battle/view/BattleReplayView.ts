import { RefClass } from "@/extension/basecore/ClassUtils";
import { EBattleType_Battle_Enum } from "@/proxy/proto/BattleProto";
import { makeDemoBattle } from "../demoBattle";
import { BattleShellView } from "./BattleShellView";

const REPLAY = EBattleType_Battle_Enum.EBattleTypeBattleBack;

/** Shows replays. */
@RefClass
export class BattleReplayView extends BattleShellView {
  static override readonly demo = (): object => {
    makeDemoBattle(REPLAY);
    return { battleType: REPLAY };
  };

  override quit(): void {
    this.close();
  }
}
