import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { TimerManager } from "@/core/manager/TimerManager";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import type { Row } from "@/rules/activity";
import { groupsOf, quiz, votingTimeOf } from "@/rules/activity/quiz";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { activity } from "../ActivityConfig";
import { ActivityModule } from "../ActivityModule";
import { ActivityBaseView } from "../base/ActivityBaseView";

/** The states of a group, and of a team in it. */
export enum voteState {
  soon = 0,
  open = 1,
  voted = 2,
  waiting = 3,
  won = 4,
  lost = 5,
}

interface Team {
  name: string;
  picture: string;
  state: voteState;
  isMine: boolean;
  vote(): void;
}

interface Group {
  index: number;
  time(): string;
  teams: Team[];
  row: Row;
  claim(): void;
}

@RefClass
export class ActView35TeamComp extends bind(BaseComponent<Team>, {
  picture: GameSprite, lb_name: GameLabel, btn_vote: CommonButtonComponent, mine: Node, crown: Node,
}) {
  override onEnable(): void {
    this.onPress(this.ui.btn_vote, () => this.data.vote());
  }

  override setData(team: Team): void {
    super.setData(team);
    const { picture, lb_name, btn_vote, mine, crown } = this.ui;
    picture.source = `activity/new_ui/35/${team.picture}`;
    lb_name.string = i18n(ActivityModule.Ins.getLang(team.name));
    btn_vote.node.active = team.state === voteState.open;
    mine.active = team.isMine;
    crown.active = team.state === voteState.won;
  }
}

@RefClass
export class ActView35GroupComp extends bind(BaseComponent<Group>, {
  lb_title: GameLabel, lb_time: GameLabel, teams: ListView, btn_get: CommonButtonComponent,
}) {
  private readonly showTime = (): void => {
    this.ui.lb_time.string = this.data.time();
  };

  override onEnable(): void {
    this.onPress(this.ui.btn_get, () => this.data.claim());
    this.schedule(this.showTime, 1);
  }

  override setData(group: Group): void {
    super.setData(group);
    const { lb_title, teams, btn_get } = this.ui;
    lb_title.string = i18n`第${group.index + 1}组`;
    this.showTime();
    teams.dataProvider = group.teams;
    btn_get.node.active = group.row.status === Status.AVAILABLE;
    btn_get.color = BTN_COLOR.GREEN;
  }
}

/** Players guess who wins each day's group, for a reward. */
@RefClass
export class ActView35 extends bind(ActivityBaseView<typeof quiz>, { list: ScrollerListComponent }) {
  /** Returns the state of a team, or without one that of the group. */
  private stateOf(group: number, team?: number): voteState {
    const { votes = {}, winners = {} } = this.data;
    const context = ActivityModule.Ins.contextOf(this.code, quiz)!;
    const { from, to } = votingTimeOf(group, context);
    const winner = winners[group];
    if (winner !== undefined) return winner === (team ?? votes[group]) ? voteState.won : voteState.lost;
    if (context.now < from) return voteState.soon;
    if (context.now >= to) return voteState.waiting;
    return votes[group] === undefined ? voteState.open : voteState.voted;
  }

  private timeOf(group: number): string {
    const context = ActivityModule.Ins.contextOf(this.code, quiz)!;
    const { from, to } = votingTimeOf(group, context);
    const timeUntil = (time: number): string => TimerManager.Ins.getFormatBySecond2(time - context.now);
    const state = this.stateOf(group);
    if (state === voteState.soon) return i18n`${timeUntil(from)}后开始`;
    if (state === voteState.open || state === voteState.voted) return i18n`${timeUntil(to)}后揭晓`;
    return state === voteState.won ? i18n("猜对了！") : i18n("已结束");
  }

  override draw(): void {
    const { rows, data: { votes } } = this;
    const groups = groupsOf(this.config).map((teams, index): Group => ({
      index,
      time: () => this.timeOf(index),
      row: rows[index]!,
      claim: () => this.claim(rows[index]),
      teams: teams.map(([name, picture], team) => ({
        name, picture, state: this.stateOf(index, team), isMine: votes[index] === team, vote: () => this.vote(index, team),
      })),
    }));
    this.ui.list.replaceAll(groups);
  }

  private vote(group: number, team: number): void {
    if (this.stateOf(group) === voteState.open) this.operate({ group, team });
    else PopMgr.Ins.show(i18n("现在不能投票"));
  }
}

activity(quiz)([Act.FootballQuiz], { view: ActView35 });
