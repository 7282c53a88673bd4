import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import type { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { idleTables } from "@/rules/idleTables";
import { dishEffects, dishName } from "./dishes";

/** Effects of a dish on the torch. */
@RefClass
export class HangupTorchDetailView extends bind(BasePanel, { lb_title: GameLabel, lb_effects: GameLabel, lb_values: GameLabel }) {
  static override readonly demo = { code: 2 };
  override skinName = "hangup/prefabs/view/hangupTorchDetailView";

  override updateView({ code, battleType }: { code: number; battleType?: BattleType }): void {
    const dish = idleTables(battleType).Turret.get(code);
    const { lb_title, lb_effects, lb_values } = this.ui;
    const effects = dishEffects(dish);
    lb_title.string = dishName(dish);
    lb_effects.string = effects.map(({ caption }) => caption).join("\n");
    lb_values.string = effects.map(({ value }) => value).join("\n");
  }
}
