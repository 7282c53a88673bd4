import { RefClass } from "@/extension/basecore/ClassUtils";
import { BattleShellView } from "../battle/view/BattleShellView";

/** Shows the battles against invading monsters. */
@RefClass
export class TrialBossBattleShellView extends BattleShellView {
  override skinName = "trial_boss/prefabs/view/trial_boss_battle_shell_view";
}
