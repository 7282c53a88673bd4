import { ListView } from "@/component/ui/list/ListView";
import { UIMgr } from "@/core/manager/UIMgr";
import { BaseView } from "@/core/view/BaseView";
import { registerGame } from "@/core/view/running";
import { Node, NodeEvent } from "@/engine/Node";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { IEntityDataLoader } from "../../common/entites/entities";
import { RewardList } from "../../common/entites/RewardList";
import { mergeCells } from "../../common/ShownRewards";

export interface GameResult {
  /** Replaces the usual title. */
  title?: string;
  /** Rewards to show (`HeldReward.loaders`); the page applies them. */
  reward?: readonly IEntityDataLoader[];
  /** The result and its unit; without `num`, `unit` is the whole text. */
  num?: number;
  unit?: string;
  /** Called when the player has closed the screen. */
  onClosed?(): void;
}

/** The result of a game or a level of an event. */
@RefClass
export class ActView337EndView extends bind(BaseView, {
  black_bg_node: Node, win_eff: GameSpine, win_add_eff: GameSpine, lb_title: GameLabel, all_damage_lb: GameLabel, _lb_unit: GameLabel,
  gp_reward: Node, ScrollView_reward: ListView,
}) {
  static override readonly demo = (): GameResult => ({
    num: 128, reward: new RewardList([1, 1, 30, 1, 2, 52000, 3, 30000201, 2]).entites.getArray(),
  });

  override skinName = "activity/prefabs/views/chess/ActView337EndView";
  override ignoreWidgetTopAdjust = true;
  override ignoreWidgetBottomAdjust = true;
  /** Seconds before a tap closes it, since the player may still be tapping from the game. */
  readonly tapDelaySeconds = 0.8;
  private onClosed: GameResult["onClosed"];

  override addEvents(): void {
    this.undo(registerGame(() => true, () => UIMgr.Ins.isCovered(this.root)));
    this.listen(this.ui.black_bg_node, NodeEvent.TouchEnd, () => UIMgr.Ins.dismiss(this));
  }

  override updateView({ title, reward = [], num, unit, onClosed }: GameResult = {}): void {
    const { win_eff, win_add_eff, lb_title, all_damage_lb, _lb_unit, gp_reward, ScrollView_reward } = this.ui;
    this.onClosed = onClosed;
    win_eff.restart("ui_guangxiao");
    win_add_eff.restart("ui_shengli_02");
    lb_title.string = title || i18n("挑战结束");
    all_damage_lb.node.active = num !== undefined;
    all_damage_lb.string = String(num ?? "");
    _lb_unit.string = unit || i18n("分数");
    const cells = mergeCells(reward.map((entityLoader) => ({ entityLoader })));
    ScrollView_reward.dataProvider = cells.map(({ entityLoader }) => entityLoader);
    gp_reward.active = reward.length > 0;
    AudioMgr.Ins.playSound(AudioConfig.Battle_Win);
  }

  override onClose(): void {
    const { onClosed } = this;
    this.onClosed = undefined;
    onClosed?.();
  }
}
