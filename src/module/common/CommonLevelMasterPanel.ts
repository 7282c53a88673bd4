import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { UIUtils } from "@/core/utils/UIUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";

interface Mastery {
  level: number;
  /** What it grants. */
  text: string;
  isReached: boolean;
}

@RefClass
export class CommonLevelMasterPanelItem extends bind(BaseComponent<Mastery>, { lb_level: GameLabel, lb_attr: GameLabel, lock: Node }) {
  override setData(mastery: Mastery): void {
    super.setData(mastery);
    const { lb_level, lb_attr, lock } = this.ui;
    lb_level.string = i18n`${mastery.level}级`;
    lb_attr.string = mastery.text;
    lock.active = !mastery.isReached;
    UIUtils.setGrey(this.node, !mastery.isReached);
  }
}

interface LevelMasterData {
  title: string;
  tip?: string;
  levels: readonly Mastery[];
}

/** What each level of a mastery grants. */
@RefClass
export class CommonLevelMasterPanel extends bind(BasePanel, { lb_title: GameLabel, lb_tip: GameLabel, list: ScrollerListComponent }) {
  static override readonly demo: LevelMasterData = {
    title: "Rex",
    levels: [10, 20, 30].map((level) => ({ level, text: `+${level * 5}`, isReached: level < 30 })),
  };

  override skinName = "resources/prefabs/view/common/commonLevelMasterPanel";

  override updateView({ title, tip = "", levels }: LevelMasterData): void {
    const { lb_title, lb_tip, list } = this.ui;
    lb_title.string = title;
    lb_tip.string = tip;
    list.dataProvider = [...levels];
  }
}
