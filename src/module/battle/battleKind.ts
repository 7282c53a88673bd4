import type { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { BattleMgr } from "./BattleMgr";
import { BattleModule } from "./BattleModule";
import { BattleModuleConfig } from "./vos/BattleModuleConfig";

export interface BattleLook extends Partial<BattleModuleConfig> {
  /** The feature starts its battles itself. */
  startsItself?: boolean;
}

/** Shows the battles of a type as they arrive. With `isModal: false` they lie below all panels. */
export function battleKind(type: BattleType, { startsItself, ...look }: BattleLook): void {
  BattleModule.Ins.setConfig(type, Object.assign(new BattleModuleConfig(), { isModal: true, ...look }));
  if (!startsItself) BattleMgr.Ins.addListener(type, () => BattleMgr.Ins.startBattle(type));
}
