import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ListView } from "@/component/ui/list/ListView";
import { UIMgr } from "@/core/manager/UIMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { showOnce } from "@/extension/game/playOnce";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { UIEventType } from "@/extension/view/ViewEnums";
import { QualifyingStageItem } from "./QualifyingStageItem";
import { QualifyingUtils } from "./QualifyingUtils";

interface LevelChange {
  from: number;
  to: number;
}

interface ChangeRow {
  caption: string;
  before: string;
  after: string;
}

@RefClass
export class QualifyingLevelUpdateViewItem extends bind(ListItemRenderComponent<ChangeRow>, {
  lb_caption: GameLabel,
  lb_before: GameLabel,
  lb_after: GameLabel,
}) {
  override setData(row: ChangeRow): void {
    super.setData(row);
    const { lb_caption, lb_before, lb_after } = this.ui;
    lb_caption.string = row.caption;
    lb_before.string = row.before;
    lb_after.string = row.after;
  }
}

/** Shows a star won or lost, or a new stage. */
@RefClass
export class QualifyingLevelUpdateView extends bind(BasePanel, {
  lb_title: GameLabel,
  stage: QualifyingStageItem,
  cheer: GameSpine,
  changes: ListView,
}) {
  static override readonly demo: LevelChange = { from: 10, to: 11 };
  override skinName = "qualifying/prefabs/qualifyingLevelUpdateView";
  private change: LevelChange = { from: 1, to: 1 };

  override addEvents(): void {
    this.listen(UIMgr.Ins, UIEventType.OpenAnimationDone, (_event, [name]) => {
      if (name === this.name) this.playOpen();
    });
  }

  override updateView(change: LevelChange): void {
    this.change = change;
    const { from, to } = change;
    const { lb_title, stage, cheer, changes } = this.ui;
    if (to < from) lb_title.string = i18n("掉了一颗星");
    else lb_title.string = i18n(this.isNewStage ? "晋升成功" : "获得一颗星");
    stage.level = from;
    cheer.node.active = false;
    const rateText = (level: number): string => i18n`${QualifyingUtils.idleIncome(level).perHour}/小时`;
    const rows: ChangeRow[] = [
      { caption: i18n("段位"), before: QualifyingUtils.getLevelName(from), after: QualifyingUtils.getLevelName(to) },
      { caption: i18n("挂机效率"), before: rateText(from), after: rateText(to) },
    ];
    changes.dataProvider = rows.filter(({ before, after }) => before !== after);
  }

  private get isNewStage(): boolean {
    const { from, to } = this.change;
    return QualifyingUtils.getLevelCfg(from)?.stage !== QualifyingUtils.getLevelCfg(to)?.stage;
  }

  private playOpen(): void {
    const { from, to } = this.change;
    const { stage, cheer } = this.ui;
    const showNewLevel = (): void => {
      stage.level = to;
    };
    if (this.isNewStage) {
      showNewLevel();
      this.undo(showOnce(cheer, "ui_paiweisaiwtth"));
      return;
    }
    const star = stage.starAt(Math.max(from, to));
    if (!star) showNewLevel();
    else if (to > from) star.doUpAnim(showNewLevel);
    else star.doDownAnim(showNewLevel);
  }
}
