import { ListView } from "@/component/ui/list/ListView";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { Alarm, TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { afterGame, isGameRunning } from "@/core/view/running";
import { Node } from "@/engine/Node";
import type { AnyClass } from "@/extension/basecore/ClassUtils";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { bind } from "@/extension/view/ResBase";
import type { ActivityContext, Rule } from "@/rules/activity";
import { BEGIN, type Game, type GameData } from "@/rules/activity/skillGames";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { leaveGame } from "../../common/CommonTipsDialog";
import { EntityDataParser } from "../../common/entites/EntityDataParser";
import { isHomeCovered, secondsToCalm } from "../../common/homecoming";
import { openScreen } from "../../common/openScreen";
import type { GameField, GameHost } from "../../min_game/field/GameField";
import { GameResults, registerResult } from "../../min_game/gameResults";
import { ActivityModule, ActivityModuleEventType } from "../ActivityModule";
import { ActivityBasePanel } from "../base/ActivityBasePanel";
import { ActivityBaseView } from "../base/ActivityBaseView";
import { ActView337EndView, type GameResult } from "../games/ActView337EndView";
import { RewardStrip } from "../RewardStrip";

const KIND = "activity";
/** Seconds for which the end of a run stays visible. */
const AFTERMATH = 0.7;
/** A run ends this many seconds before the activity, so that its result arrives in time. */
const SECONDS_BEFORE_CLOSING = 2;

// If the player has gone to another screen when the reply comes, results wait for the main screen and show one by one.
registerResult(KIND, (code, grade: number, unit: string) =>
  ActivityModule.Ins.doCommonOperation({ code, jsonArgs: JSON.stringify({ grade }) }, undefined, ({ clientReward }) => {
    const reward = EntityDataParser.Ins.takeReward(clientReward);
    const result: GameResult = { num: grade, unit, reward: [...reward.rewardList.entites] };
    reward.handleClientReward();
    const hasLeft = (): boolean => !ActivityModule.Ins.isViewHasOpen(code);
    // Results without score or reward aren't shown to players who have left.
    const show = (): void => {
      if (grade || result.reward!.length || !hasLeft()) openScreen(ActView337EndView, result);
    };
    const isBusy = (): boolean => isGameRunning() || UIMgr.Ins.isOpen(ActView337EndView) || (isHomeCovered() && hasLeft());
    TimeMgr.Ins.callLater(AFTERMATH, () => afterGame(show, isBusy));
  }),
);

/** A line of a game's instructions. */
@RefClass
export class FlyTips extends bind(BaseComponent<string>, { lb_tip: GameLabel }) {
  override setData(text: string): void {
    super.setData(text);
    this.ui.lb_tip.string = i18n(ActivityModule.Ins.getLang(text));
  }
}

/** Whether there are steps to reach and plays left. */
export const canReachStep = ({ data, rows }: ActivityContext<Rule<unknown, GameData>>): boolean =>
  (data.times !== 0 || !!data.isPlaying) && rows.some(({ status }) => status === Status.UNAVAILABLE);

interface Look {
  /** Unit of the score. `units` has those of reskins, by code. */
  unit: string;
  units?: Readonly<Record<number, string>>;
  /** Label of the score during a run, if it isn't the unit. */
  runLabel?: string;
}

// eslint-disable-next-line @typescript-eslint/no-explicit-any
type Games = Rule<any, GameData>;

/** Like gamePage, but a panel that other screens can open. */
export const gamePanel = <R extends Games, F extends GameField>(rule: R, Field: AnyClass<F>, look: Look) =>
  gamePage(rule, Field, look, ActivityBasePanel as unknown as AnyClass<ActivityBaseView<R>>);

/**
 * Returns the page of a game of skill, which shows its steps and instructions between runs. The prefab uses `activity/prefabs/game` and
 * sets its `field`. `_rule` only tells the types of the activity's data.
 */
export function gamePage<R extends Games, F extends GameField>(
  _rule: R, Field: AnyClass<F>, look: Look, Base: AnyClass<ActivityBaseView<R>> = ActivityBaseView<R>,
) {
  abstract class GamePage extends bind(Base, {
    strip: RewardStrip, menu: Node, lb_maxScore: GameLabel, score: Node, lb_unit: GameLabel, lb_curGrade: GameLabel, lb_times: GameLabel,
    tipsList: ListView, btn_begin: CommonButtonComponent, bgSprite: GameSprite,
  }) implements GameHost {
    /** Code of the activity for which the field was prepared. */
    preparedCode = 0;
    private readonly closing = new Alarm();

    get field(): F {
      return this.root.getComponentInChildren(Field)!;
    }

    override addEvents(): void {
      super.addEvents();
      this.preparedCode = 0;
      this.field.host = this;
      this.onPress(this.ui.btn_begin, this.begin);
      // Leaving midway reports the score, or it would be a free try.
      this.undo(() => {
        if (this.field.isPlaying) this.leave();
      });
      this.undo(() => this.blockTabs(false));
      this.undo(() => this.closing.stop());
    }

    /** Asks before it leaves a running game. The window of a page does the same. */
    override quit(): void {
      leaveGame(() => this.field.isPlaying, () => this.close());
    }

    /** New data may come during a run. */
    override draw(): void {
      const { strip, lb_maxScore, lb_times, tipsList } = this.ui;
      const { hGrade, times } = this.data;
      lb_maxScore.string = i18n`最高纪录：${hGrade}`;
      lb_times.string = times === undefined ? "" : i18n`剩余次数:${times}次`;
      strip.show(this, this.rows, hGrade);
      if (this.preparedCode === this.code) return;
      if (this.field.isPlaying) this.leave();
      this.preparedCode = this.code;
      // A server may send a single line instead of a list.
      tipsList.dataProvider = [this.getHelpLang((this.config as Game).tips) ?? []].flat();
      this.updateByCode(this.code);
      this.field.prepare(this.config, this.code);
      this.field.resetGame();
      this.showMenu(true);
    }

    /** Subclasses set their pictures here. */
    updateByCode(_code: number): void {}

    get unit(): string {
      return i18n(look.units?.[this.preparedCode] ?? look.unit);
    }

    private leave(): void {
      this.field.pauseGame();
      GameResults.Ins.report(KIND, this.preparedCode, this.field.score, this.unit);
    }

    /** Time by which a run has to end. */
    private get closesAt(): number {
      return (this.info!.endDt || Infinity) - SECONDS_BEFORE_CLOSING;
    }

    private begin(): void {
      const { times, isPlaying } = this.data;
      if (this.closesAt <= TimerManager.Ins.now) return PopMgr.Ins.show(i18n("活动已结束"));
      if (GameResults.Ins.resendIfWaiting(KIND, this.code)) return;
      if (times === undefined) return this.play();
      if (!times && !isPlaying) return PopMgr.Ins.show(i18n("次数不足"));
      this.operate({ id: BEGIN }, (reward) => {
        reward.apply();
        this.play();
      });
    }

    private play(): void {
      this.showMenu(false);
      this.showScore(0);
      this.field.startGame();
      // Also fires below a window and behind another tab.
      this.closing.set(this.closesAt, () => this.field.end());
    }

    /** Switches between the menu and a run. */
    private showMenu(isShown: boolean): void {
      const { menu, strip, score, lb_unit } = this.ui;
      menu.active = strip.node.active = isShown;
      score.active = !isShown;
      lb_unit.string = i18n`当前${look.runLabel ? i18n(look.runLabel) : this.unit}`;
      this.blockTabs(!isShown);
    }

    /** Blocks the window's tabs, so that a slipping finger doesn't end the run. */
    private blockTabs(isBlocked: boolean): void {
      ActivityModule.Ins.dispatchEvent(ActivityModuleEventType.BLOCkVIEW_LIST, isBlocked);
    }

    showScore(score: number): void {
      this.ui.lb_curGrade.string = String(score);
    }

    end(score: number): void {
      GameResults.Ins.report(KIND, this.code, score, this.unit);
      const { code } = this;
      // Waits, so that the last taps of a run don't begin the next one.
      const returnToMenu = (): void => {
        if (this.code !== code || this.field.isPlaying) return;
        const waitSeconds = secondsToCalm();
        if (waitSeconds) {
          this.after(waitSeconds, returnToMenu);
          return;
        }
        this.field.resetGame();
        this.showMenu(true);
        // Brings the new best result into view.
        this.draw();
      };
      this.after(AFTERMATH, returnToMenu);
    }
  }
  return GamePage;
}
