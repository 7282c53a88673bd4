import type { TouchEvent } from "@/engine/Touch";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameButton } from "@/extension/game/GameButton";
import { loopOf } from "@/module/hangup/IdleLoop";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { BattleUserCmdType } from "@/rules/battle/BattleClientDef";
import { BattleUserCmdMgr } from "../BattleUserCmdMgr";
import type { BattleData } from "../vos/BattleData";
import { BattleBaseWidget } from "./BattleBaseWidget";

/** Has the torch throw where the player taps the field of an idle battle. In the race, taps are only counted. */
@RefClass
export class BattleTouchInput extends BattleBaseWidget {
  private battleType: BattleType | undefined;

  override onBattleDataChanged(battle: BattleData): void {
    super.onBattleDataChanged(battle);
    this.battleType = battle.battleType;
  }

  override onEnter(): void {
    this.getComponent(GameButton)?.addListener(BtnEventType.OnTouchStart, this.onTouch, this);
  }

  override onExit(): void {
    this.getComponent(GameButton)?.removeListener(BtnEventType.OnTouchStart, this.onTouch, this);
  }

  private onTouch(_event: number, [touch]: EventArgs): void {
    if (!touch) return;
    if (this.battleType === BattleType.EBattleTypeHangUpSystem) {
      const { x, y } = this.node.toLocal((touch as TouchEvent).point);
      const pos = { x, y, z: 0 };
      BattleUserCmdMgr.Ins.push(this.battleType, { type: BattleUserCmdType.TORCH_ATTACK, args: { pos } });
    }
    loopOf(this.battleType)?.addClickNum();
  }
}
