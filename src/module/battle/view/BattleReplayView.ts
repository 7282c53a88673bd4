import { RefClass } from "@/extension/basecore/ClassUtils";
import { EBattleType_Battle_Enum } from "@/proxy/proto/BattleProto";
import { showcase } from "../demoBattle";
import { BattleShellView } from "./BattleShellView";

const REPLAY = EBattleType_Battle_Enum.EBattleTypeBattleBack;

/** Shows replays. */
@RefClass
export class BattleReplayView extends BattleShellView {
  static override readonly demo = (): object => (showcase(REPLAY), { battleType: REPLAY });

  override quit(): void {
    this.close();
  }
}
