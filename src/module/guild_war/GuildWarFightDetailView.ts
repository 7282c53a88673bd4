import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { TimerManager } from "@/core/manager/TimerManager";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EBattleResult_Battle_Enum as Result } from "@/proxy/proto/BattleProto";
import type { BattleRecord_GuildWar_S2C as Duel, RouteBattleRecord_GuildWar_S2C as LaneRecord } from "@/proxy/proto/GuildWarProto";
import { GuildModule } from "../guild/GuildModule";
import { GuildBasePanel } from "../guild/guildScreens";
import { GuildWarFightDetailResultItem } from "./GuildWarFightDetailResultItem";
import { GuildWarModule } from "./GuildWarModule";
import { LANES, seenFrom } from "@/rules/guildWar";

interface Vo {
  /** By lane. */
  records: readonly LaneRecord[];
  leftGuildId?: number;
  rightGuildId?: number;
  /** Whether to count the waiting fighters in the current war. Otherwise `leftNums_l` and `leftNums_r` have their numbers. */
  isNeedCal: boolean;
  isShowLeftNum: boolean;
  leftNums_l?: readonly number[];
  leftNums_r?: readonly number[];
}

const TABS = ["上路战况", "中路战况", "下路战况"];
/** Width of the bar that compares the waiting fighters. */
const BAR_WIDTH = 346;

/** The left guild's share of that bar once the lane is decided. */
const SHARES: Partial<Record<Result, number>> = { [Result.EBattleResultWin]: 1, [Result.EBattleResultLose]: 0 };

/** Duels of a match by lane, the latest first. Those whose time hasn't come are hidden. */
@RefClass
export class GuildWarFightDetailView extends bind(GuildBasePanel, {
  tabBar: TabBarComponent,
  list: ScrollerListComponent,
  result: GuildWarFightDetailResultItem,
  left_num_l: GameLabel,
  left_num_r: GameLabel,
  bar: Node,
  bar_l: Node,
  bar_r: Node,
}) {
  override skinName = "guild_war/prefabs/view/guild_war_fight_detail_view";
  static override readonly demo = { records: [], leftGuildId: 0, isNeedCal: true, isShowLeftNum: true };
  private declare data: Vo;
  private readonly war = GuildWarModule.Ins;
  /** The lane and the number of its listed duels, to recognise changes. */
  private listed = { lane: -1, count: 0 };

  override addEvents(): void {
    this.every(1, () => this._updateList(this.ui.tabBar.currentIndex));
  }

  override updateView(data: Vo): void {
    this.data = data;
    this.listed = { lane: -1, count: 0 };
    const { tabBar } = this.ui;
    tabBar.onItemSelectCallback = (index) => this._updateList(index);
    tabBar.setData(TABS.map((name, index) => ({ index, text: i18n(name) })));
    tabBar.setIndex(0);
  }

  private _updateList(index: number): void {
    const { records, leftGuildId, rightGuildId } = this.data;
    const now = TimerManager.Ins.getServerTime();
    const recordInfo = records[index];
    const duels = Array.from(recordInfo?.records ?? []).filter(({ battleDt = 0 }) => battleDt <= now);
    const isNewLane = index !== this.listed.lane;
    if (isNewLane || duels.length !== this.listed.count) {
      if (this.isOutdated(index, duels)) {
        PopMgr.Ins.show(i18n("数据缺失，请重新打开界面"));
        return this.close();
      }
      if (isNewLane) this.ui.list.scrollerView.scrollToTop();
      this.ui.list.replaceAll(duels.map((info) => ({ info, left: this.leftOf(index, info) })).reverse());
    }
    this.listed = { lane: index, count: duels.length };
    const isOver = duels.length === [...(recordInfo?.records ?? [])].length;
    this.ui.result.setData({ recordInfo: isOver ? recordInfo : undefined, leftGuildId, rightGuildId });
    this.showWaiting(index, isOver ? recordInfo : undefined);
  }

  /** Whether more players have fought than the known lane contains. */
  private isOutdated(index: number, duels: readonly Duel[]): boolean {
    if (!this.data.isNeedCal || !this.data.isShowLeftNum) return false;
    const sides = this.war.sidesOf(LANES[index]!);
    const pairs = duels.map((duel) => seenFrom(sides[0], duel).fighters);
    return sides.some((side, i) => new Set(pairs.map((fighters) => fighters[i])).size > side.length);
  }

  /** Returns the players on the left side: those of the player's guild, or the challengers in a match of others. */
  private leftOf(index: number, { challenger = 0, beChallenger = 0 }: Duel): readonly number[] {
    if (this.data.isNeedCal) return this.war.sidesOf(LANES[index]!)[0];
    const isMember = (id: number): boolean => !!GuildModule.Ins.getMemberByPlayerId(id);
    return [isMember(beChallenger) && !isMember(challenger) ? beChallenger : challenger];
  }

  private showWaiting(index: number, record: LaneRecord | undefined): void {
    const { left_num_l, left_num_r, bar, bar_l, bar_r } = this.ui;
    const { isNeedCal, isShowLeftNum, leftNums_l = [], leftNums_r = [] } = this.data;
    const waiting = isNeedCal ? this.war.getLane(LANES[index]!).waiting : [leftNums_l[index] ?? 0, leftNums_r[index] ?? 0] as const;
    const [leftCount, rightCount] = waiting;
    left_num_l.string = isShowLeftNum ? i18n`待战队伍：${leftCount}人` : "";
    left_num_r.string = isShowLeftNum ? i18n`待战队伍：${rightCount}人` : "";
    const isDecided = !!record && (!leftCount || !rightCount);
    bar.opacity = isShowLeftNum && (isDecided || leftCount + rightCount) ? 255 : 0;
    let leftWidth = (BAR_WIDTH * leftCount) / (leftCount + rightCount || 1);
    if (isDecided) leftWidth = BAR_WIDTH * (SHARES[record.result as Result] ?? 0.5);
    bar_l.width = leftWidth;
    bar_r.width = BAR_WIDTH - leftWidth;
  }
}
