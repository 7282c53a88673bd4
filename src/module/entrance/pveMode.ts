import { JumpMgr } from "@/core/manager/JumpMgr";
import type { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import type { MODULE_Common_Enum as Module } from "@/proxy/proto/CommonProto";
import { BattleMgr } from "../battle/BattleMgr";
import { BattleModule } from "../battle/BattleModule";
import { BattleModuleConfig } from "../battle/vos/BattleModuleConfig";

interface Mode {
  moduleId: Module;
  battleType: BattleType;
  name: string;
  bgPath: string;
  /** Leads to the mode's screen. */
  jumpFun: () => void;
  /** Its screen starts the battles, while it stands. */
  startsItself?: boolean;
}

/** Ties a game mode to the game: the way to its screen, and how its battles look and start. */
export function pveMode({ moduleId, battleType, startsItself, ...look }: Mode): void {
  JumpMgr.Ins.addModuleJumpConfig(moduleId, look.jumpFun);
  BattleModule.Ins.setConfig(battleType, Object.assign(new BattleModuleConfig(), { isModal: true, ...look }));
  if (!startsItself) BattleMgr.Ins.addListener(battleType, () => BattleMgr.Ins.startBattle(battleType));
}
