import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import type { ActivityImgLO } from "@/config/activity";
import { ACTIVITY_ENTRANCE as Entrance } from "@/core/constant/ClientEnum";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { BaseView } from "@/core/view/BaseView";
import { ViewStackComponent } from "@/core/view/compoment/ViewStackComponent";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { ActivityConfig } from "./ActivityConfig";
import { ActivityModule, ActivityModuleEventType } from "./ActivityModule";

/** An activity in the window's row. */
@RefClass
export class ActEntranceItem extends bind(ListItemRenderComponent<ActivityImgLO>, {
  icon: GameSprite, lb_name: GameLabel, chosen: Node, lock: Node, dot: Node,
}) {
  override setData(look: ActivityImgLO): void {
    super.setData(look);
    const { icon, lb_name, chosen, lock, dot } = this.ui;
    icon.source = ResPathUtils.getActivityEntranceIconPath(look.img_icon?.[0] ?? "");
    lb_name.string = look.des_title;
    chosen.active = this.selected;
    lock.active = !ActivityModule.Ins.isOpen(look.id);
    dot.active = NoticeMgr.Ins.isNoticeShow(NoticeType.makeActivityType(look.id));
  }
}

const isPanel = (code: number): boolean => ActivityConfig.Ins.getConfig(code)!.view!.prototype instanceof BasePanel;

interface EntranceData {
  entrance: Entrance;
  /** Whose page opens first. */
  activityCode?: number;
}

/** The window of an entrance: its activities in a row, and the page of one of them. */
@RefClass
export class ActEntranceView extends bind(BaseView, {
  _list_topItems: ScrollerListComponent,
  _gp_content: ViewStackComponent,
}) {
  static override readonly demo: EntranceData = { entrance: Entrance.FIX };
  override skinName = "activity/prefabs/ActEntranceView";
  override isOpaque = true;
  private curEntrance = 0 as Entrance;
  /** Whose page is on show. */
  curActCode = 0;

  override addEvents(): void {
    const { INFO_UPDATE, INFOS_UPDATE, DATA_UPDATE, ROWS_UPDATE } = ActivityModuleEventType;
    for (const event of [INFO_UPDATE, INFOS_UPDATE, DATA_UPDATE, ROWS_UPDATE] as const) {
      this.listen(ActivityModule.Ins, event, this.showItems);
    }
    this.undo(this.ui._list_topItems.addItemTouchEvent((_event, _index, { id }: ActivityImgLO) => this.onItemTap(id)));
    this.undo(() => this.turnTo(0));
  }

  override updateView({ entrance, activityCode = this.curActCode }: EntranceData): void {
    this.curEntrance = entrance;
    if (this.items.some(({ id }) => id === activityCode)) this.turnTo(activityCode);
    this.showItems();
  }

  private get items(): ActivityImgLO[] {
    const { Ins } = ActivityModule;
    const items = Ins.getActivityImgByEntrance(this.curEntrance).filter(({ id }) => ActivityConfig.Ins.getConfig(id)?.view);
    return items.sort((a, b) => Number(Ins.isOpen(b.id)) - Number(Ins.isOpen(a.id)) || a.priority - b.priority);
  }

  /** Once the activity on show has ended, the next one takes its place. */
  private showItems(): void {
    const { items } = this;
    if (!items.some(({ id }) => id === this.curActCode)) {
      const next = items.find(({ id }) => ActivityModule.Ins.isOpen(id) && !isPanel(id));
      if (!next) {
        PopMgr.Ins.show(i18n("活动已结束"));
        return this.close();
      }
      this.turnTo(next.id);
    }
    const { _list_topItems } = this.ui;
    _list_topItems.select(items.findIndex(({ id }) => id === this.curActCode), true, true);
    _list_topItems.replaceAll(items);
  }

  private onItemTap(code: number): void {
    if (code === this.curActCode || !UnlockMgr.Ins.checkPass(ActivityModule.Ins.getActivityModuleId(code), true).allow) return;
    if (isPanel(code)) return ActivityModule.Ins.openViewByCode(code);
    this.turnTo(code);
    this.showItems();
  }

  /** Two activities may share a page class: each opening is a new one. */
  private turnTo(code: number): void {
    if (code === this.curActCode) return;
    this.curActCode = code;
    this.ui._gp_content.leave();
    const view = ActivityConfig.Ins.getConfig(code)?.view;
    if (view) this.ui._gp_content.open(view, { activityCode: code });
  }
}
