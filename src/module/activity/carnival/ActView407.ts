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

const UI = "activity/new_ui/407/auto/qtkh_img_yeqian";
const DAYS = 7;
const HERO_CODE = 41000401;
/** Item that stands for points among a task's rewards. */
const POINT = 50040701;

const seenToday = (code: number): string => `ShowRedFlag_${code}`;

/** Returns a row's place in the list: tasks that lead somewhere come before others, and packs for items are among the free ones. */
const placeOf = ({ status, jumpId, goods }: Row): number =>
  status === Status.UNAVAILABLE && !jumpId ? Status.FADE_AVAILABLE : status === Status.CANBUY && !goods ? Status.AVAILABLE : status;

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
    tabBar.onItemSelectCallback = () => this.turn();
    this.onPick(days, (_day, index) => this._onDayItemClick(index + 1));
    UserCacheMgr.Ins.saveTodayData(seenToday(this.code), { enterActView: true });
    NoticeMgr.Ins.updateNotice(NoticeType.makeActivityType(this.code));
  }

  _onDayItemClick(day: number): void {
    if (day === this.day) return;
    if (day > this.today) return PopMgr.Ins.show(i18n("活动尚未开启"));
    this.turnToDay(day);
    this.turn();
  }

  /** Scrolls to the first row, since other rows are shown. */
  private turn(): void {
    this.ui.list.scrollerView.scrollToTop();
    this.draw();
  }

  private turnToDay(day: number): void {
    this.day = day;
    this.ui.tabBar.currentIndex = this.tabs[0]!;
  }

  /** The day's tabs, sorted by weight. */
  private get tabs(): number[] {
    const weightOf = (tab: number): number =>
      tab === PACKS ? PACKS : (this.config.t_tab_value?.find(({ type }) => type === tab)?.tabBarSortWeight ?? 0);
    const all = this.rows.flatMap(({ day, tab }) => (day === this.day ? tab! : []));
    return [...new Set(all)].sort((a, b) => weightOf(a) - weightOf(b) || a - b);
  }

  override draw(): void {
    const { days, tabBar, progress, curScoreTxt } = this.ui;
    const { rows, today, config: { t_tab_value, t_const } } = this;
    if (!this.day) this.turnToDay(Math.min(today, DAYS));
    curScoreTxt.value = this.data.taskScore;
    progress.show(this, rows.filter(({ kind }) => kind === "step"));
    const plain = this.code === Number(Act.SevenDayCarnival2) ? 2 : 3;
    days.dataProvider = Array.from({ length: DAYS }, (_, i): Day => {
      const all = rows.filter(({ day }) => day === i + 1);
      const tasks = all.filter(({ kind }) => kind === "task");
      const done = tasks.filter(({ status }) => status === Status.RECEIVED);
      return {
        text: i18n`第${i + 1 + (t_const?.showDayOffset ?? 0)}天`, background: UI + (i + 1 === this.day ? 1 : plain),
        note: `${done.length}/${tasks.length}`, isDone: done.length === tasks.length, isLocked: i >= today, isDue: all.some(isClaimable),
      };
    });
    tabBar.data = this.tabs.map((index) => ({
      index, text: index === PACKS ? "超值特惠" : this.getLang(t_tab_value?.find(({ type }) => type === index)?.tabBarTxt ?? "unknow"),
      isDue: rows.some((row) => this.isShown(row, index) && isClaimable(row)),
    }));
    super.draw();
  }

  private isShown({ day, tab }: CarnivalRow, shown = this.ui.tabBar.currentIndex): boolean {
    return day === this.day && tab === shown;
  }

  override itemOf(row: CarnivalRow): ActivityDataItem | undefined {
    if (!this.isShown(row)) return undefined;
    const { kind, score, status, rewards = [], costs } = row;
    if (kind === "gift") return { ...row, progressPrefix: i18n("限购："), ...(costs?.length && { btnLabel: i18n("购 买") }) };
    const shown = score ? [[Entity.EEntityTypeItem, POINT, score] as const, ...rewards] : rewards;
    return { ...row, shown, ...(status === Status.UNAVAILABLE && { btnLabel: i18n("未达成") }) };
  }

  override getDataList(): ActivityDataItem[] {
    return super.getDataList().sort((a, b) => placeOf(a) - placeOf(b) || a.id - b.id);
  }

  override onBtnTap(row: ActivityDataItem): void {
    const { status, jumpId } = row;
    if (status === Status.HASBUY) PopMgr.Ins.show(i18n("已购买"));
    else if (status === Status.UNAVAILABLE && !jumpId) PopMgr.Ins.show(i18n("未达成"));
    else this.tap(row);
  }
}

/** Lights the red dot each day until the page has been seen, and for claimable rows. */
const invites = ({ code, rows }: ActivityContext<typeof carnival>): boolean =>
  !UserCacheMgr.Ins.getTodayData<{ enterActView?: boolean }>(seenToday(code))?.enterActView || rows.some(isClaimable);

activity(carnival)([Act.SevenDayCarnival], { view: ActView407, noticeFunc: invites, parentDots: [NoticeType.ACT_407_ENTRANCE] });
activity(carnival)([Act.SevenDayCarnival2], { view: ActView407, noticeFunc: invites, parentDots: [NoticeType.ACT_1407_ENTRANCE] });
