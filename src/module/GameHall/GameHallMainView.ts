import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseView } from "@/core/view/BaseView";
import { Node, NodeEvent } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import { TouchDispatcher, type TouchEvent } from "@/engine/Touch";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { openScreen } from "../common/openScreen";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { GameHallModule, GameHallModuleEventType } from "./GameHallModule";
import { GameHallRewardView } from "./GameHallRewardView";
import { GameHallVideoView } from "./GameHallVideoView";
import { type HallGame, openGames } from "./hallGames";

/** Titles beside the middle one stand at `sideY`. One that moves to the middle hops up to `hopY` first. */
const TITLES = { spacing: 236, sideY: 26, hopY: 30, seconds: 0.1 };
/** Picture behind a title. The middle one's name ends with a 2. */
const CARD = "GameHall/ui/auto/xyx_img_dakadie";
/** Pixels of sideways movement that turn to the next game. */
const SWIPE = 60;

/** A title on the rail. */
@RefClass
export class GameHallTitle extends bind(BaseComponent<HallGame>, { img_card: GameSprite, lb_name: GameLabel }) {
  isMoving = false;

  override setData(game: HallGame): void {
    super.setData(game);
    this.ui.lb_name.string = i18n(game.playName);
  }

  /** Moves the title; in the middle it's larger and brighter. */
  place(offset: number, { isAtOnce }: { isAtOnce: boolean }): void {
    const { node, ui: { img_card, lb_name } } = this;
    const isMiddle = !offset;
    const x = offset * TITLES.spacing;
    const scale = isMiddle ? 1 : 0.7;
    const updateColors = (): void => {
      img_card.source = isMiddle ? `${CARD}2` : CARD;
      lb_name.node.color = isMiddle ? 0xffff8c : 0xcccc7d;
    };
    stopTweens(node);
    this.isMoving = !isAtOnce;
    if (isAtOnce) {
      Object.assign(node, { x, y: isMiddle ? 0 : TITLES.sideY, scaleX: scale, scaleY: scale });
      return updateColors();
    }
    const move = tween(node).to(TITLES.seconds, { x, y: isMiddle ? TITLES.hopY : TITLES.sideY, scaleX: scale, scaleY: scale });
    if (isMiddle) move.to(TITLES.seconds, { y: 0 });
    move.call(() => {
      this.isMoving = false;
      updateColors();
    }).start();
  }
}

/** The titles of all games, the chosen one in the middle. */
@RefClass
export class GameHallTitles extends BaseComponent {
  title: Prefab | null = null;
  games: readonly HallGame[] = [];
  private cards: GameHallTitle[] = [];

  get isMoving(): boolean {
    return this.cards.some((card) => card.isMoving);
  }

  show(current: number, options: { isAtOnce: boolean }): void {
    if (this.cards.length !== this.games.length) {
      this.node.destroyAllChildren();
      this.cards = this.games.map((game) => {
        const node = this.title!.instantiate();
        this.node.addChild(node);
        const card = node.getComponent(GameHallTitle)!;
        card.data = game;
        return card;
      });
    }
    for (const [i, card] of this.cards.entries()) card.place(i - current, options);
  }
}

/** The hall of puzzles: shows one game at a time, with a button to its levels. */
@RefClass
export class GameHallMainView extends bind(BaseView, {
  titles: GameHallTitles, img_game: GameSprite, lb_progress: GameLabel, btn_level: CommonButtonComponent, btn_next: GameButton,
  btn_pre: GameButton, side_next: GameButton, side_pre: GameButton, btn_video: CommonButtonComponent, swipe: Node,
}) {
  override skinName = "GameHall/prefabs/gameHallMainView";
  override isOpaque = true;
  override ignoreWidgetTopAdjust = true;
  override ignoreWidgetBottomAdjust = true;
  private index = 0;
  private removeDot = (): void => {};

  override addEvents(): void {
    const { btn_level, btn_next, btn_pre, side_next, side_pre, btn_video, swipe } = this.ui;
    this.onPress(btn_level, this._openLevelMainView);
    this.onPress(btn_video, () => {
      if (this.game) openScreen(GameHallVideoView, this.game.type);
    });
    for (const button of [btn_next, side_next]) this.onPress(button, () => this.turn(1));
    for (const button of [btn_pre, side_pre]) this.onPress(button, () => this.turn(-1));
    this.listen(swipe, NodeEvent.TouchMove, this.onSwipe);
    this.undo(() => this.removeDot());
    this.listen(GameHallModule.Ins, GameHallModuleEventType.RecordsUpdate, () => this.showGame(this.index, { isAtOnce: true }));
  }

  override updateView(): void {
    this.showGame(0, { isAtOnce: true });
  }

  /** Undefined until the open games are known. */
  private get game(): HallGame | undefined {
    return this.ui.titles.games[this.index];
  }

  /** Turns to a game beside this one, unless the titles still move. */
  private turn(way: number): void {
    if (!this.ui.titles.isMoving) this.showGame(this.index + way, { isAtOnce: false });
  }

  private showGame(index: number, options: { isAtOnce: boolean }): void {
    const { titles, img_game, lb_progress, btn_next, btn_pre, side_next, side_pre, btn_level } = this.ui;
    titles.games = openGames();
    const game = titles.games[index];
    if (!game) return;
    this.index = index;
    titles.show(index, options);
    img_game.source = `GameHall/ui/game_${game.type}`;
    const passedLevel = GameHallModule.Ins.getMaxPassLevelByType(game.type);
    const lastLevel = GameHallModule.Ins.getMiniGameMaxConfigLevelByType(game.type);
    lb_progress.string = i18n`已通关 ${passedLevel}/${lastLevel}`;
    btn_next.node.active = side_next.node.active = index < titles.games.length - 1;
    btn_pre.node.active = side_pre.node.active = index > 0;
    this.removeDot();
    this.removeDot = NoticeMgr.Ins.addNoticeListener(NoticeType.makeMiniGameType(game.type), btn_level.node);
  }

  /** Turns once per touch, and takes that from any button below the finger. */
  private onSwipe({ id, x, startX, holder }: TouchEvent): void {
    if (holder || Math.abs(x - startX) < SWIPE) return;
    TouchDispatcher.Ins.steal(id, this.ui.swipe);
    this.turn(x < startX ? 1 : -1);
  }

  private _openLevelMainView(): void {
    if (!this.game) return;
    const { type } = this.game;
    openScreen(GameHallRewardView, { type });
    GameHallModule.Ins.markLevelsViewed(type);
  }
}
