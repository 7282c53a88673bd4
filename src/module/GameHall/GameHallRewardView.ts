import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ListView } from "@/component/ui/list/ListView";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import type { Triple } from "@/config/table";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EMiniGameType_Common_Enum as Game } from "@/proxy/proto/CommonProto";
import { levelsOf } from "@/rules/hallLevels";
import { ownRows } from "@/rules/rows";
import { openScreen } from "../common/openScreen";
import { GameHallModule, GameHallModuleEventType } from "./GameHallModule";
import { hallGame } from "./hallGames";
import { MiniGameRankView } from "./MiniGameRankView";

export enum GameHallRewardItemStatus {
  /** The previous level isn't solved yet. */
  Locked,
  Next,
  Passed,
}

const BUTTON_COLORS = {
  [GameHallRewardItemStatus.Locked]: BTN_COLOR.GRAY,
  [GameHallRewardItemStatus.Next]: BTN_COLOR.YELLOW,
  [GameHallRewardItemStatus.Passed]: BTN_COLOR.BLUE,
};

interface LevelRow {
  type: number;
  level: number;
  status: GameHallRewardItemStatus;
}

/** A level with the rewards of its first win. */
@RefClass
export class GameHallRewardItemComp extends bind(ListItemRenderComponent<LevelRow>, {
  title: GameLabel, lb_time: GameLabel, rewardList: ListView, startBtn: CommonButtonComponent, rankBtn: CommonButtonComponent, done: Node,
}) {
  override onEnable(): void {
    super.onEnable();
    this.onPress(this.ui.startBtn, this.begin);
    this.onPress(this.ui.rankBtn, () => openScreen(MiniGameRankView, this.data));
  }

  override setData(row: LevelRow): void {
    super.setData(row);
    const { title, lb_time, rewardList, startBtn, done } = this.ui;
    const { type, level, status } = row;
    const { seconds = 0, rewards = [] } = GameHallModule.Ins.levelOf(type, level) ?? {};
    const isPassed = status === GameHallRewardItemStatus.Passed;
    title.string = i18n`第${level}关`;
    lb_time.string = seconds ? i18n`最快${seconds}秒` : "";
    const triples = [...rewards].map((reward): Triple => [reward.type ?? 0, reward.code ?? 0, reward.num ?? 0]);
    rewardList.dataProvider = GeneralConfig.convertRewardList(triples);
    done.active = isPassed;
    startBtn.string = i18n(isPassed ? "再玩一次" : "开始");
    startBtn.color = BUTTON_COLORS[status];
  }

  private begin(): void {
    const { type, level, status } = this.data;
    if (status === GameHallRewardItemStatus.Locked) PopMgr.Ins.show(i18n("请先通过上一关"));
    else GameHallModule.Ins.play(type, level);
  }
}

/** The levels of a game. */
@RefClass
export class GameHallRewardView extends bind(BasePanel, { lb_title: GameLabel, list: ScrollerListComponent }) {
  static override readonly demo = { type: Game.MineGameLine };
  override skinName = "GameHall/prefabs/gameHallRewardView";
  private type = 0;

  override addEvents(): void {
    this.listen(GameHallModule.Ins, GameHallModuleEventType.RecordsUpdate, this.draw);
  }

  override updateView({ type }: { type: number }): void {
    this.type = type;
    this.draw();
  }

  private draw(): void {
    const { type } = this;
    const passedLevel = GameHallModule.Ins.getMaxPassLevelByType(type);
    this.ui.lb_title.string = i18n(hallGame(type).playName);
    const statusOf = (level: number): GameHallRewardItemStatus => {
      if (level <= passedLevel) return GameHallRewardItemStatus.Passed;
      return level === passedLevel + 1 ? GameHallRewardItemStatus.Next : GameHallRewardItemStatus.Locked;
    };
    const rows = levelsOf(type, ownRows).map((level): LevelRow => ({ type, level, status: statusOf(level) }));
    this.ui.list.replaceAll(rows, Math.max(0, passedLevel - 1));
  }
}
