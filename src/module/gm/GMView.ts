import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { BaseView } from "@/core/view/BaseView";
import { EditBox, EditEvent } from "@/engine/components/EditBox";
import { ClassUtils, RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { GMCustomCommand, type Operation } from "./command";
import type { GMCommandData } from "./GMCommand";
import { GMModule } from "./GMModule";
import { openDemo } from "./openDemo";

const tabs = ["收藏", "命令", "界面"];
enum Tab {
  Favourites,
  Commands,
  Screens,
}

/** Returns a command for each screen with a prefab, which opens it with demo data. */
function screens(): Record<string, Operation> {
  const all = ClassUtils.getSubclasses(BaseView).filter((cls) => new cls().bundleName);
  const lines = all.map((cls): [string, Operation] => {
    const name = ClassUtils.getClassName(cls);
    const open = (): void => {
      try {
        openDemo(name);
      } catch {
        PopMgr.Ins.show(i18n("目标不存在"));
      }
    };
    return [name, Object.assign(open, { params: [] })];
  });
  return Object.fromEntries(lines);
}

/** The console: all commands and screens, with a search by name. */
@RefClass
export class GMView extends bind(BasePanel, { tab_bar: TabBarComponent, search: EditBox, list: ScrollerListComponent }) {
  override skinName = "gm/prefabs/gm_view";
  private screens: Record<string, Operation> = {};

  override addEvents(): void {
    const { tab_bar, search } = this.ui;
    this.screens = screens();
    tab_bar.onItemSelectCallback = () => this.showLines();
    this.listen(search.node, EditEvent.Changed, this.showLines);
  }

  override updateView(): void {
    const { tab_bar } = this.ui;
    tab_bar.setData(tabs.map((text, index) => ({ text, index })));
    if (!tab_bar.data.some(({ index }) => index === tab_bar.currentIndex)) {
      tab_bar.currentIndex = GMModule.Ins.moduleVo.favourites.length ? Tab.Favourites : Tab.Commands;
    }
    tab_bar.setIndex(tab_bar.currentIndex);
  }

  private showLines(): void {
    const { tab_bar, search, list } = this.ui;
    const wanted = search.string.trim().toLowerCase();
    const tab = tab_bar.currentIndex;
    const isFavourites = tab === Tab.Favourites;
    const lines = { ...(tab !== Tab.Commands && this.screens), ...(tab !== Tab.Screens && GMCustomCommand) };
    const names = isFavourites ? GMModule.Ins.moduleVo.favourites.filter((name) => lines[name]) : Object.keys(lines).sort();
    list.dataProvider = names
      .filter((name) => name.toLowerCase().includes(wanted))
      .map((name): GMCommandData => ({ name, operation: lines[name]!, onMarked: isFavourites ? () => this.showLines() : undefined }));
  }
}
