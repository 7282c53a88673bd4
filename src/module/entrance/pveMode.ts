import { JumpMgr } from "@/core/manager/JumpMgr";
import type { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import type { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { battleKind, type BattleLook } from "../battle/battleKind";

interface Mode extends BattleLook {
  moduleId: Feature;
  battleType: BattleType;
  name: string;
  bgPath: string;
  jumpFun: () => void;
}

/** Registers a game mode: the jump to its screen, and how its battles look and start. */
export function pveMode({ moduleId, battleType, ...look }: Mode): void {
  JumpMgr.Ins.addModuleJumpConfig(moduleId, look.jumpFun);
  battleKind(battleType, look);
}
