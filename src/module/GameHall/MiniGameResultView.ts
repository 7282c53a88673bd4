import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EMiniGameType_Common_Enum as Game } from "@/proxy/proto/CommonProto";
import { RewardList } from "../common/entites/RewardList";
import { GameHallModule, type LevelResult } from "./GameHallModule";

/** The result of a level, with a button to play on. */
@RefClass
export class MiniGameResultView extends bind(BasePanel, {
  lb_title: GameLabel, lb_level: GameLabel, gp_win: Node, gp_lost: Node, rewardList: ListView, btn_go: CommonButtonComponent,
}) {
  static override readonly demo: LevelResult = {
    level: 3, gameType: Game.MineGameLine, isWin: true, rewards: new RewardList([1, 1, 20]).entites.getArray(),
  };
  override skinName = "GameHall/prefabs/miniGameResultView";
  override tapDelaySeconds = 0.6;
  private result!: LevelResult;

  override addEvents(): void {
    this.onPress(this.ui.btn_go, this.go);
  }

  override updateView(result: LevelResult): void {
    this.result = result;
    const { level, isWin, rewards = [] } = result;
    const { lb_title, lb_level, gp_win, gp_lost, rewardList, btn_go } = this.ui;
    lb_title.string = i18n(isWin ? "挑战成功" : "挑战失败");
    lb_level.string = i18n`第${level}关`;
    gp_win.active = isWin;
    gp_lost.active = !isWin;
    rewardList.dataProvider = [...rewards];
    rewardList.node.active = rewards.length > 0;
    const textAfterWin = this.nextLevel ? "下一关" : "确定";
    btn_go.string = i18n(isWin ? textAfterWin : "再试一次");
    btn_go.color = isWin ? BTN_COLOR.YELLOW : BTN_COLOR.BLUE;
    AudioMgr.Ins.playSound(isWin ? AudioConfig.Battle_Win : AudioConfig.Close_View);
  }

  /** The level to play now; 0 after the last one. */
  private get nextLevel(): number {
    const { level, gameType, isWin } = this.result;
    if (!isWin) return level;
    return level < GameHallModule.Ins.getMiniGameMaxConfigLevelByType(gameType) ? level + 1 : 0;
  }

  private go(): void {
    const { nextLevel, result: { gameType } } = this;
    this.close();
    if (nextLevel) GameHallModule.Ins.play(gameType, nextLevel);
  }
}
