import { ins } from "@/extension/basecore/state";
import type { Vec3 } from "@/extension/utils/PosUtils";
import type { EBattleType_Battle_Enum } from "@/proxy/proto/BattleProto";
import type { BattleUserCmdType } from "@/rules/battle/BattleClientDef";

/** What changes of the torch during a battle. */
export interface TorchChange {
  entityID: number;
  attack: number;
  /** Code of its dish; 0 for none. */
  code: number;
  emoji: number;
}

/** A command of the player in a running battle. */
export type BattleUserCmdVo =
  | { type: BattleUserCmdType.TORCH_ATTACK; args: { pos: Vec3 } }
  | { type: BattleUserCmdType.TORCH_ATTACK_CHANGED; args: TorchChange };

/** Keeps the player's commands until the battle takes them in its next frame. */
export class BattleUserCmdMgr {
  static get Ins(): BattleUserCmdMgr {
    return ins(BattleUserCmdMgr);
  }

  private readonly commands = new Map<EBattleType_Battle_Enum, BattleUserCmdVo[]>();

  push(battleType: EBattleType_Battle_Enum, command: BattleUserCmdVo): void {
    this.commands.set(battleType, [...this.getCmdList(battleType), command]);
  }

  getCmdList(battleType: EBattleType_Battle_Enum): readonly BattleUserCmdVo[] {
    return this.commands.get(battleType) ?? [];
  }

  clear(battleType: EBattleType_Battle_Enum): void {
    this.commands.delete(battleType);
  }
}
