import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { ListView } from "@/component/ui/list/ListView";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { MathLabel } from "@/extension/game/MathLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { type ActivityContext, isClaimable, type Row } from "@/rules/activity";
import { carnival, carnivalDay, type CarnivalRow, PACKS } from "@/rules/activity/carnival";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { NoticeMgr } from "../../notice/NoticeMgr";
import { NoticeType } from "../../notice/NoticeType";
import { ActCommonListPanel } from "../ActCommonListPanel";
import { activity } from "../ActivityConfig";
import type { ActivityDataItem } from "../ActivityDataComponent";
import { ActivityModule } from "../ActivityModule";
import type { Day } from "../days/DayTab";
import { Ladder } from "../Ladder";
import { priceOnly } from "../rowButton";

const UI = "activity/new_ui/407/auto/qtkh_img_yeqian";
const DAYS = 7;
const HERO_CODE = 41000401;
/** Item that stands for points among a task's rewards. */
const POINT = 50040701;

/** Cache key that tells whether the player has seen the page today. */
const seenKey = (code: number): string => `ShowRedFlag_${code}`;

/** Returns the status to sort a row by: tasks that lead somewhere come before others, and packs for items are among the free ones. */
function sortStatusOf({ status, jumpId, goods }: Row): Status {
  if (status === Status.UNAVAILABLE && !jumpId) return Status.FADE_AVAILABLE;
  if (status === Status.CANBUY && !goods) return Status.AVAILABLE;
  return status;
}

/** A page for each day with its tasks and packs, whose points fill one ladder. */
@RefClass
export class ActView407 extends bind(ActCommonListPanel<typeof carnival>, {
  figure: HeroDynamicModel, days: ListView, tabBar: TabBarComponent, progress: Ladder, curScoreTxt: MathLabel,
}) {
  override skinName = "activity/prefabs/views/ActView407";
  override readonly buysOne = true;
  private day = 0;

  private get today(): number {
    return Math.max(carnivalDay(ActivityModule.Ins.contextOf(this.code)!), 1);
  }

  override addEvents(): void {
    super.addEvents();
    const { figure, days, tabBar } = this.ui;
    figure.code = HERO_CODE;
    this.day = 0;
    tabBar.onItemSelectCallback = () => {
      this.ui.list.restart();
      this.draw();
    };
    this.onPick(days, (_day, index) => this._onDayItemClick(index + 1));
    UserCacheMgr.Ins.saveTodayData(seenKey(this.code), { enterActView: true });
    NoticeMgr.Ins.updateNotice(NoticeType.makeActivityType(this.code));
  }

  _onDayItemClick(day: number): void {
    if (day === this.day) return;
    if (day > this.today) return PopMgr.Ins.show(i18n("活动尚未开启"));
    this.selectDay(day);
    this.draw();
  }

  /** Selects a day and its first tab. */
  private selectDay(day: number): void {
    this.day = day;
    this.ui.tabBar.currentIndex = this.tabs[0]!;
    this.ui.list.restart();
  }

  /** The day's tabs, sorted by weight, with the packs last. */
  private get tabs(): number[] {
    const weightOf = (tab: number): number =>
      tab === PACKS ? PACKS : (this.config.t_tab_value?.find(({ type }) => type === tab)?.tabBarSortWeight ?? 0);
    const dayTabs = this.rows.filter(({ day }) => day === this.day).map(({ tab }) => tab!);
    return [...new Set(dayTabs)].sort((a, b) => weightOf(a) - weightOf(b) || a - b);
  }

  override draw(): void {
    const { days, tabBar, progress, curScoreTxt } = this.ui;
    const { rows, today, config: { t_tab_value } } = this;
    if (!this.day) this.selectDay(Math.min(today, DAYS));
    curScoreTxt.value = this.data.taskScore;
    progress.show(this, rows.filter(({ kind }) => kind === "step"));
    days.dataProvider = Array.from({ length: DAYS }, (_, i) => this.dayItem(i + 1, rows, today));
    tabBar.data = this.tabs.map((index) => ({
      index, text: index === PACKS ? "超值特惠" : this.getLang(t_tab_value?.find(({ type }) => type === index)?.tabBarTxt ?? "unknow"),
      isDue: rows.some((row) => this.isShown(row, index) && isClaimable(row)),
    }));
    super.draw();
  }

  private dayItem(day: number, rows: readonly CarnivalRow[], today: number): Day {
    const dayRows = rows.filter((row) => row.day === day);
    const tasks = dayRows.filter(({ kind }) => kind === "task");
    const claimedTasks = tasks.filter(({ status }) => status === Status.RECEIVED);
    const plainPicture = this.code === Number(Act.SevenDayCarnival2) ? 2 : 3;
    const isChosen = day === this.day;
    return {
      text: i18n`第${day + (this.config.t_const?.showDayOffset ?? 0)}天`, background: UI + (isChosen ? 1 : plainPicture), isChosen,
      note: `${claimedTasks.length}/${tasks.length}`, isDone: claimedTasks.length === tasks.length, isLocked: day > today,
      isDue: dayRows.some(isClaimable),
    };
  }

  private isShown({ day, tab }: CarnivalRow, shownTab = this.ui.tabBar.currentIndex): boolean {
    return day === this.day && tab === shownTab;
  }

  override itemOf(row: CarnivalRow): ActivityDataItem | undefined {
    if (!this.isShown(row)) return undefined;
    const { kind, score, rewards = [] } = row;
    if (kind === "gift") return { ...priceOnly(row), progressPrefix: i18n("限购：") };
    const shown = score ? [[Entity.EEntityTypeItem, POINT, score] as const, ...rewards] : rewards;
    return { ...row, shown, btnLabel: isClaimable(row) ? i18n("领取") : i18n("未达成") };
  }

  override getDataList(): ActivityDataItem[] {
    return super.getDataList().sort((a, b) => sortStatusOf(a) - sortStatusOf(b) || a.id - b.id);
  }

  override onBtnTap(row: ActivityDataItem): void {
    const { status, jumpId } = row;
    if (status === Status.HASBUY) PopMgr.Ins.show(i18n("已购买"));
    else if (status === Status.UNAVAILABLE && !jumpId) PopMgr.Ins.show(i18n("未达成"));
    else this.tap(row);
  }
}

/** Lights the red dot each day until the page has been seen, and for claimable rows. */
const hasNotice = ({ code, rows }: ActivityContext<typeof carnival>): boolean =>
  !UserCacheMgr.Ins.getTodayData<{ enterActView?: boolean }>(seenKey(code))?.enterActView || rows.some(isClaimable);

activity(carnival)([Act.SevenDayCarnival], { view: ActView407, noticeFunc: hasNotice, parentDots: [NoticeType.ACT_407_ENTRANCE] });
activity(carnival)([Act.SevenDayCarnival2], { view: ActView407, noticeFunc: hasNotice, parentDots: [NoticeType.ACT_1407_ENTRANCE] });
