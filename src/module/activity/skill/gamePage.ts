import { ListView } from "@/component/ui/list/ListView";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { Alarm, TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { isRunning, whenOver } from "@/core/view/running";
import { Node } from "@/engine/Node";
import type { AnyClass } from "@/extension/basecore/ClassUtils";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { bind } from "@/extension/view/ResBase";
import type { ConfigOf, Rule, Seen } from "@/rules/activity";
import type { GameData } from "@/rules/activity/skillGames";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { leaveGame } from "../../common/CommonTipsDialog";
import { EntityDataParser } from "../../common/entites/EntityDataParser";
import { isElsewhere, untilCalm } from "../../common/homecoming";
import { openScreen } from "../../common/openScreen";
import type { GameField, GameHost } from "../../min_game/field/GameField";
import { GameResults, resultWay } from "../../min_game/gameResults";
import { ActivityModule, ActivityModuleEventType } from "../ActivityModule";
import { ActivityBasePanel } from "../base/ActivityBasePanel";
import { ActivityBaseView } from "../base/ActivityBaseView";
import { ActView337EndView, type GameResult } from "../games/ActView337EndView";
import { RewardStrip } from "../RewardStrip";

const KIND = "activity";
/** Seconds in which the player sees how it ended. */
const AFTERMATH = 0.7;
/** Seconds before the activity's end by which a run is over: its result has to arrive in time. */
const EARLY = 2;

// The player may be anywhere by the time of the answer: who has gone on to another screen sees the results at home, one by one.
resultWay(KIND, (code, grade: number, unit: string) =>
  ActivityModule.Ins.doCommonOperation({ code, jsonArgs: JSON.stringify({ grade }) }, undefined, ({ clientReward }) => {
    const reward = EntityDataParser.Ins.takeReward(clientReward);
    const result: GameResult = { num: grade, unit, reward: [...reward.rewardList.entites] };
    reward.handleClientReward();
    const hasLeft = (): boolean => !ActivityModule.Ins.isViewHasOpen(code);
    // A run that came to nothing follows nobody.
    const show = (): void => {
      if (grade || result.reward!.length || !hasLeft()) openScreen(ActView337EndView, result);
    };
    const isBusy = (): boolean => isRunning() || UIMgr.Ins.isOpen(ActView337EndView) || (isElsewhere() && hasLeft());
    TimeMgr.Ins.callLater(AFTERMATH, () => whenOver(show, isBusy));
  }),
);

/** A line that explains a game. */
@RefClass
export class FlyTips extends bind(BaseComponent<string>, { lb_tip: GameLabel }) {
  override setData(text: string): void {
    super.setData(text);
    this.ui.lb_tip.string = i18n(ActivityModule.Ins.getLang(text));
  }
}

/** A step is left, and a play for it. */
export const isOpenStep = ({ data, rows }: Seen<Rule<unknown, GameData>>): boolean =>
  (data.times !== 0 || !!data.isPlaying) && rows.some(({ status }) => status === Status.UNAVAILABLE);

interface Look<Config> {
  /** What its score counts, and that of reskins. */
  unit: string;
  units?: Readonly<Record<number, string>>;
  /** What it's called while it runs, if not so. */
  running?: string;
  tips(config: Config): readonly string[] | undefined;
}

// eslint-disable-next-line @typescript-eslint/no-explicit-any
type Games = Rule<any, GameData>;

/** The same as a panel, which other screens open, too. */
export const gamePanel = <R extends Games, F extends GameField>(rule: R, Field: AnyClass<F>, look: Look<ConfigOf<R>>) =>
  gamePage(rule, Field, look, ActivityBasePanel as unknown as AnyClass<ActivityBaseView<R>>);

/**
 * The page of a game of skill: the steps of the best result and how it's played, until the player begins. The prefab uses
 * `activity/prefabs/game` and sets its `field`.
 */
export function gamePage<R extends Games, F extends GameField>(
  _rule: R, Field: AnyClass<F>, look: Look<ConfigOf<R>>, Base: AnyClass<ActivityBaseView<R>> = ActivityBaseView<R>,
) {
  abstract class GamePage extends bind(Base, {
    strip: RewardStrip, menu: Node, lb_maxScore: GameLabel, score: Node, lb_unit: GameLabel, lb_curGrade: GameLabel, lb_times: GameLabel,
    tipsList: ListView, btn_begin: CommonButtonComponent, bgSprite: GameSprite,
  }) implements GameHost {
    /** The activity for which the field stands ready. */
    prepared = 0;
    private readonly closing = new Alarm();

    get field(): F {
      return this.root.getComponentInChildren(Field)!;
    }

    override addEvents(): void {
      super.addEvents();
      this.prepared = 0;
      this.field.host = this;
      this.onPress(this.ui.btn_begin, this.begin);
      // Who leaves midway would have had a free try.
      this.undo(() => this.field.isPlaying && this.leave());
      this.undo(() => this.holdRow(false));
      this.undo(() => this.closing.stop());
    }

    /** Leaves the game of a panel; a page's window does the same. */
    override quit(): void {
      leaveGame(() => this.field.isPlaying, () => this.close());
    }

    /** New data may come while the player plays. */
    override draw(): void {
      const { strip, lb_maxScore, lb_times, tipsList } = this.ui;
      const { hGrade, times } = this.data;
      lb_maxScore.string = i18n`最高纪录：${hGrade}`;
      lb_times.string = times === undefined ? "" : i18n`剩余次数:${times}次`;
      strip.show(this, this.rows, hGrade);
      if (this.prepared === this.code) return;
      if (this.field.isPlaying) this.leave();
      this.prepared = this.code;
      // A server may send one line by itself.
      tipsList.dataProvider = [this.getHelpLang(look.tips(this.config)) ?? []].flat();
      this.updateByCode(this.code);
      this.field.prepare(this.config, this.code);
      this.field.resetGame();
      this.rest(true);
    }

    /** Each code has pictures of its own. */
    updateByCode(_code: number): void {}

    get unit(): string {
      return i18n(look.units?.[this.prepared] ?? look.unit);
    }

    private leave(): void {
      this.field.pauseGame();
      GameResults.Ins.report(KIND, this.prepared, this.field.score, this.unit);
    }

    /** The last moment of a run. */
    private get closesAt(): number {
      return (this.info!.endDt || Infinity) - EARLY;
    }

    private begin(): void {
      const { times, isPlaying } = this.data;
      if (this.closesAt <= TimerManager.Ins.now) return PopMgr.Ins.show(i18n("活动已结束"));
      if (GameResults.Ins.holdsBack(KIND, this.code)) return;
      if (times === undefined) return this.play();
      if (!times && !isPlaying) return PopMgr.Ins.show(i18n("次数不足"));
      this.operate({ id: 1 }, (reward) => {
        reward.count();
        this.play();
      });
    }

    private play(): void {
      this.rest(false);
      this.gain(0);
      this.field.startGame();
      // Also under a window or behind another tab.
      this.closing.set(this.closesAt, () => this.field.end());
    }

    /** Between two runs stand the steps and the way to the next one. */
    private rest(isResting: boolean): void {
      const { menu, strip, score, lb_unit } = this.ui;
      menu.active = strip.node.active = isResting;
      score.active = !isResting;
      lb_unit.string = i18n`当前${look.running ? i18n(look.running) : this.unit}`;
      this.holdRow(!isResting);
    }

    /** A finger that slips onto the window's row doesn't end the run. */
    private holdRow(isHeld: boolean): void {
      ActivityModule.Ins.dispatchEvent(ActivityModuleEventType.BLOCkVIEW_LIST, isHeld);
    }

    gain(score: number): void {
      this.ui.lb_curGrade.string = String(score);
    }

    end(score: number): void {
      GameResults.Ins.report(KIND, this.code, score, this.unit);
      const { code } = this;
      // The last taps of a run don't begin the next one.
      const back = (): void => {
        if (this.code !== code || this.field.isPlaying) return;
        const rest = untilCalm();
        if (rest) return void this.after(rest, back);
        this.field.resetGame();
        this.rest(true);
        // The steps come back with the new best result in view.
        this.draw();
      };
      this.after(AFTERMATH, back);
    }
  }
  return GamePage;
}
