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
function screenCommands(): Record<string, Operation> {
  const commands: Record<string, Operation> = {};
  for (const viewClass of ClassUtils.getSubclasses(BaseView)) {
    if (!new viewClass().bundleName) continue;
    const name = ClassUtils.getClassName(viewClass);
    const open = (): void => {
      try {
        openDemo(name);
      } catch {
        PopMgr.Ins.show(i18n("目标不存在"));
      }
    };
    commands[name] = Object.assign(open, { params: [] });
  }
  return commands;
}

/** The console: all commands and screens, with a search by name. */
@RefClass
export class GMView extends bind(BasePanel, { tab_bar: TabBarComponent, search: EditBox, list: ScrollerListComponent }) {
  override skinName = "gm/prefabs/gm_view";
  private screens: Record<string, Operation> = {};

  override addEvents(): void {
    const { tab_bar, search } = this.ui;
    this.screens = screenCommands();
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
    const searchText = search.string.trim().toLowerCase();
    const tab = tab_bar.currentIndex;
    const isFavourites = tab === Tab.Favourites;
    const commands = { ...(tab !== Tab.Commands && this.screens), ...(tab !== Tab.Screens && GMCustomCommand) };
    const names = isFavourites ? GMModule.Ins.moduleVo.favourites.filter((name) => commands[name]) : Object.keys(commands).sort();
    list.dataProvider = names
      .filter((name) => name.toLowerCase().includes(searchText))
      .map((name): GMCommandData => ({ name, operation: commands[name]!, onMarked: isFavourites ? () => this.showLines() : undefined }));
  }
}
