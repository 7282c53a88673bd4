import { ListView } from "@/component/ui/list/ListView";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { UIUtils } from "@/core/utils/UIUtils";
import type { BaseView } from "@/core/view/BaseView";
import { Widget } from "@/engine/components/Widget";
import { Node } from "@/engine/Node";
import type { AnyClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameRichText } from "@/extension/game/GameRichText";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind, type Bound } from "@/extension/view/ResBase";
import type { AnyRule, Row, RowOf } from "@/rules/activity";
import type { IEntityDataLoader } from "../../common/entites/entities";
import type { ActivityDataItem } from "../ActivityDataComponent";
import type { PageButton } from "../PageButtonItem";
import type { ActivityPage } from "./ActivityPage";

const elements = {
  list: ScrollerListComponent, gp_exp: Node, lb_extTip: GameRichText,
  sp_cost_icon: GameSprite, lb_cost_num: GameLabel, sp_cost_icon0: GameSprite, lb_cost_num0: GameLabel,
  buttons: ListView, lb_note: GameLabel,
};

/** Pixels that the list leaves for a line above it, and for a note and buttons below. */
const ROOM = { line: 44, note: 40, buttons: 84 };

const outlined = (text: string): string => `<outline color=#000000 width=3>${text}</outline>`;

/** What list pages add to other pages. */
export interface ListPage<R extends AnyRule> extends ActivityPage<R> {
  readonly ui: Bound<typeof elements>;
  /** The rule's rows that aren't hidden: special ones first, then what can be taken. */
  getDataList(): ActivityDataItem[];
  /** Returns the list's item for a row, or undefined to leave the row out. */
  itemOf(row: RowOf<R>): ActivityDataItem | undefined;
  /** Handles a tap on a row's button. */
  onBtnTap(row: ActivityDataItem): void;

  // Each `draw` begins with these cleared

  /** Shows buttons below the list. */
  showButtons(...buttons: PageButton[]): void;
  showNote(text: string): void;

  updateRounds(done: number, total: number, x?: number, y?: number): void;
  /** Shows how many of the paying item the player has. */
  updateItemOneShow(loader: IEntityDataLoader | undefined, x?: number, y?: number): void;
  /** The same for two items, beside any text already there. */
  updateItemsShow(first: IEntityDataLoader | undefined, second: IEntityDataLoader | undefined, x?: number, y?: number): void;
}

/** Returns a page class that shows its rule's rows as a list. `V` is its base class: a view or a panel. */
export function listPage<V extends BaseView>(Base: AnyClass<V & ActivityPage<AnyRule>>): new <R extends AnyRule>() => V & ListPage<R> {
  abstract class Page extends bind(Base as AnyClass<BaseView & ActivityPage<AnyRule>>, elements) implements ListPage<AnyRule> {
    /** The list's margins when nothing else is shown. */
    #edges = { top: 0, bottom: 0 };

    override init(root: Node): void {
      super.init(root);
      const { top, bottom } = this.ui.list.getComponent(Widget)!;
      this.#edges = { top: top!, bottom: bottom! };
    }

    override draw(): void {
      const { list, gp_exp, lb_extTip, buttons, lb_note } = this.ui;
      Object.assign(list.getComponent(Widget)!, this.#edges);
      gp_exp.opacity = 0;
      lb_extTip.string = "";
      buttons.node.active = lb_note.node.active = false;
      list.refill(this.getDataList());
    }

    showButtons(...buttons: PageButton[]): void {
      this.ui.buttons.node.active = true;
      this.ui.buttons.dataProvider = buttons;
      this.ui.list.getComponent(Widget)!.bottom! += ROOM.buttons;
    }

    showNote(text: string): void {
      this.ui.lb_note.node.active = true;
      this.ui.lb_note.string = text;
      this.ui.list.getComponent(Widget)!.bottom! += ROOM.note;
    }

    getDataList(): ActivityDataItem[] {
      const items = (this.rows as Row[]).flatMap((row) => (row.isHidden ? [] : (this.itemOf(row) ?? [])));
      return items
        .sort((a, b) => Number(!!b.isSpecial) - Number(!!a.isSpecial) || a.status - b.status || a.id - b.id)
        .map((item) => ({ activityCode: this.code, btnFunc: (row) => this.onBtnTap(row), ...item }));
    }

    itemOf(row: Row): ActivityDataItem | undefined {
      return row;
    }

    onBtnTap(row: ActivityDataItem): void {
      this.tap(row);
    }

    updateRounds(done: number, total: number, x = 0, y = 0): void {
      this.showLine(outlined(i18n`已完成轮次 : ${done}/${total}`), [], x, y);
    }

    updateItemOneShow(loader: IEntityDataLoader | undefined, x = 0, y = 0): void {
      this.showLine(outlined(i18n("当前拥有:")), [loader], x, y);
    }

    updateItemsShow(first: IEntityDataLoader | undefined, second: IEntityDataLoader | undefined, x = 0, y = 0): void {
      this.showLine(this.ui.lb_extTip.string, [first, second], x, y);
    }

    /** Shows a text above the list, then how many the player has of one or two things. */
    private showLine(text: string, [first, second]: (IEntityDataLoader | undefined)[], x: number, y: number): void {
      const { gp_exp, lb_extTip, sp_cost_icon, lb_cost_num, sp_cost_icon0, lb_cost_num0 } = this.ui;
      UIUtils.showText(lb_extTip, text);
      gp_exp.opacity = 255;
      this.ui.list.getComponent(Widget)!.top = this.#edges.top + ROOM.line;
      gp_exp.setPosition(x || 187, y || -103);
      const parts = [
        { loader: first, icon: sp_cost_icon, label: lb_cost_num },
        { loader: second, icon: sp_cost_icon0, label: lb_cost_num0 },
      ];
      for (const { loader, icon, label } of parts) {
        icon.node.active = label.node.active = !!loader;
        icon.source = loader?.icon ?? "";
        label.string = loader ? NumberFormatUtils.formatNumStyle1(this.heldNum(loader.type, loader.code)) : "";
      }
    }
  }
  return Page as never;
}
