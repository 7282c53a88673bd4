import { ListView } from "@/component/ui/list/ListView";
import { HangUpLO } from "@/config/hangup";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EBattleResult_Battle_Enum as Result } from "@/proxy/proto/BattleProto";
import { BattlePathUtils } from "../../battle/utils/BattlePathUtils";
import { getStrongWay } from "../../battle/view/BattleStrongWayItem";
import type { BattleVo } from "../../battle/vos/BattleVo";
import { Closing } from "../../common/Closing";

export interface StageResult {
  sectionID: number;
  round: number;
  uuid: string;
  battleVo?: Pick<BattleVo, "result">;
}

/** Result of the fight with a chapter's boss. */
@RefClass
export class HangupBattleResultView extends bind(BasePanel, {
  lb_result: GameLabel,
  medal: GameSprite,
  content: GameSprite,
  win_eff: Node,
  img1: GameSpine,
  img2: GameSpine,
  img3: GameSpine,
  lose_eff: Node,
  gp_reward: Node,
  ScrollView_reward: ListView,
  gp_strong: Node,
  ScrollView_up: ListView,
  lb_cd: GameLabel,
}) {
  static override readonly demo: StageResult = { sectionID: 10, round: 1, uuid: "", battleVo: { result: Result.EBattleResultWin } };
  override skinName = "hangup/prefabs/view/hangup_battle_result_view";
  override tapDelaySeconds = 0.5;
  private readonly closing = new Closing(this, () => this.ui.lb_cd);

  override updateView(data: StageResult): void {
    this.updateInfo(data);
  }

  override appear(): void {
    AudioMgr.Ins.playSound(this.ui.win_eff.active ? AudioConfig.Battle_Win : AudioConfig.Battle_Fail);
  }

  override onClose(): void {
    this.closing.stop();
  }

  updateInfo({ sectionID, battleVo }: StageResult): void {
    if (!battleVo) return;
    const { lb_result, medal, content, win_eff, lose_eff, gp_reward, ScrollView_reward, gp_strong, ScrollView_up } = this.ui;
    const isWon = battleVo.result === Result.EBattleResultWin;
    const rewards = isWon ? (HangUpLO.get(sectionID)?.passRewards.entites.getArray() ?? []) : [];
    const ways = isWon ? [] : getStrongWay();
    lb_result.string = isWon ? i18n("胜利") : i18n("失败");
    medal.source = BattlePathUtils.getNewUIPath(isWon ? "result/win" : "result/lose");
    content.source = BattlePathUtils.getNewUIPath(isWon ? "result/title_win" : "result/title_lose");
    win_eff.active = isWon;
    lose_eff.active = !isWon;
    if (isWon) this.flash();
    gp_reward.active = rewards.length > 0;
    ScrollView_reward.dataProvider = rewards;
    gp_strong.active = ways.length > 0;
    ScrollView_up.dataProvider = ways;
    this.closing.start(2, { showsZero: true });
  }

  private flash(): void {
    const { img1, img2, img3 } = this.ui;
    img1.restart("ui_shengli_03");
    img2.restart("ui_shengli_02");
    img3.restart("ui_guangxiao");
  }
}
