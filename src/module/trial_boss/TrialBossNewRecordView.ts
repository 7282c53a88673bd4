import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { RoleSpine } from "@/extension/game/RoleSpine";
import { bind } from "@/extension/view/ResBase";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { bossOf } from "./bossOf";

const EFFECT = "ui_mrrw";

export interface TrialBossNewRecordViewVo {
  module: Feature;
}

/** Shows a new damage record. */
@RefClass
export class TrialBossNewRecordView extends bind(BasePanel, {
  effect_0: RoleSpine,
  effect_1: RoleSpine,
  boss: HeroDynamicModel,
  hurt_lb: GameLabel,
}) {
  static override readonly demo: TrialBossNewRecordViewVo = { module: Feature.TrialBoss };
  override skinName = "trial_boss/prefabs/view/trial_boss_new_record_view";
  // A tap anywhere closes it.
  override isBlockInputEvents = false;

  override initRunData({ module }: TrialBossNewRecordViewVo): void {
    const { firstMonster, info } = bossOf(module);
    const { effect_0, effect_1, boss, hurt_lb } = this.ui;
    hurt_lb.string = NumberFormatUtils.formatNumStyle1(info?.maxHurt ?? 0);
    boss.code = firstMonster?.code ?? 0;
    effect_0.node.active = true;
    effect_1.node.active = false;
    effect_0.playOnceAction(EFFECT, () => {
      effect_0.node.active = false;
      effect_1.node.active = true;
      effect_1.playAction(EFFECT);
    });
  }
}
