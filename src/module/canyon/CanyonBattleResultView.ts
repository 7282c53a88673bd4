import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { IEntityDataLoader } from "../common/entites/entities";
import { RewardList } from "../common/entites/RewardList";

const REWARDS_A_ROW = 6;
const HEIGHT = { oneRow: 140, twoRows: 246 };

export interface CanyonBattleResultViewVo {
  /** Number of cleared stages. */
  stageId: number;
  reward?: Iterable<IEntityDataLoader>;
}

/** Result of a run: the cleared stages, and the rewards. */
@RefClass
export class CanyonBattleResultView extends bind(BasePanel, {
  img1: GameSpine,
  img2: GameSpine,
  img3: GameSpine,
  gp_reward: Node,
  ScrollView_reward: ListView,
  reward_bg: Node,
  pass_stage_tip_lb: GameLabel,
  confirm_btn: CommonButtonComponent,
}) {
  static override readonly demo = (): CanyonBattleResultViewVo => ({
    stageId: 8, reward: new RewardList([1, 1, 30, 1, 2, 52000, 3, 30000001, 900, 3, 30000002, 80]).entites,
  });

  override skinName = "canyon/prefabs/view/canyon_battle_result_view";

  override addEvents(): void {
    this.onPress(this.ui.confirm_btn, () => this.close());
  }

  override updateView(record: CanyonBattleResultViewVo): void {
    this.updateInfo(record);
  }

  updateInfo({ stageId, reward = [] }: CanyonBattleResultViewVo): void {
    const { img1, img2, img3, gp_reward, ScrollView_reward, reward_bg, pass_stage_tip_lb } = this.ui;
    img1.restart("ui_shengli_03");
    img2.restart("ui_shengli_02");
    img3.restart("ui_guangxiao");
    const rewards = [...reward];
    ScrollView_reward.dataProvider = rewards;
    gp_reward.active = rewards.length > 0;
    reward_bg.height = rewards.length > REWARDS_A_ROW ? HEIGHT.twoRows : HEIGHT.oneRow;
    pass_stage_tip_lb.string = i18n`恭喜你本轮通关${stageId}关`;
    AudioMgr.Ins.playSound(AudioConfig.Battle_Win);
  }
}
