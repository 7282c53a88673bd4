import type { EBattleType_Battle_Enum } from "@/proxy/proto/BattleProto";
import type { BattlePosConfigType } from "@/rules/battle/BattleClientDef";

/** The battle that a scene shows, and how far it is. */
export class BattleData {
  round = 0;
  maxRound = 0;
  uuid = "";
  battleType: EBattleType_Battle_Enum | undefined;
  posConfigType: BattlePosConfigType | undefined;
  boosName = "";
  bossIcon = "";
  /** Name of the boss's warning animation. */
  bossTips = "";
  bgPath = "";

  set(other: BattleData): void {
    Object.assign(this, other);
  }

  reset(): void {
    this.set(new BattleData());
  }
}
