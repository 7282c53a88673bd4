import { BaseItem } from "@/component/ui/item/BaseItem";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Triple } from "@/config/table";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { tasks } from "@/rules/activity/tasks";
import { ActCommonListPanel } from "../ActCommonListPanel";
import { activity } from "../ActivityConfig";
import { previewRound, showStrip } from "./rounds";

/** Rounds of tasks, with a preview of the next one. */
@RefClass
export class ActView19010 extends ActCommonListPanel<typeof tasks> {
  override skinName = "activity/prefabs/views/ActView19010";

  override draw(): void {
    super.draw();
    showStrip(this);
    this.showButtons({ caption: i18n("下一轮预览"), tap: () => this._onBtnPreviewTap() });
  }

  _onBtnPreviewTap(): void {
    previewRound(this);
  }
}

/** The same with a grand prize. */
@RefClass
export class ActView7010 extends bind(ActView19010, { prize: Node, btn_reward: BaseItem, big_reward_tip_lb: GameLabel }) {
  override skinName = "activity/prefabs/views/ActView7010";

  override draw(): void {
    super.draw();
    const { rounds, showsPrize, grandPrize = [] } = this.config;
    const { prize, btn_reward, big_reward_tip_lb } = this.ui;
    prize.active = showsPrize;
    btn_reward.data = (showsPrize && GeneralConfig.entityOf(grandPrize[0] as Triple | undefined)) || null;
    big_reward_tip_lb.string = i18n`终极大奖（2-${rounds}轮）`;
  }
}

activity(tasks)([Act.LanternCommonTask, Act.FlashCapsuleHigh7010], { view: ActView7010 });
activity(tasks)([19010], { view: ActView19010 });
