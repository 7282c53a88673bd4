import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { STAGE_NAMES, STAGES } from "./Steps";
import type { TransformTarget } from "./Targets";

interface StageCell {
  place: number;
  isDone: boolean;
  /** Progress of the current stage, from 0 to 1. */
  progress?: number;
}

/** Returns the stages up to the next break, none of them reached without a target. */
export function stageCells(target: TransformTarget | undefined): StageCell[] {
  const currentPlace = target ? target.stage % STAGES : -1;
  return STAGE_NAMES.slice(0, STAGES).map((_, place) => ({
    place,
    isDone: place < currentPlace,
    progress: target && place === currentPlace ? stageProgress(target) : undefined,
  }));
}

/** Returns the progress from a target's stage to the next one. The first stage begins at level 1. */
function stageProgress(target: TransformTarget): number {
  const start = target.stageRow(target.stage)?.level || 1;
  const end = target.stageRow(target.stage + 1)?.level;
  return end ? Math.max(0, target.level - start) / (end - start) : 0;
}

/** A stage, with its progress if it's the current one. */
@RefClass
export class ToyTransformStageItem extends bind(BaseComponent<StageCell>, {
  light: GameSpine,
  plate: GameSprite,
  icon: GameSprite,
  lb_name: GameLabel,
  bar: commonProgressBar,
}) {
  override setData(cell: StageCell): void {
    super.setData(cell);
    const { light, plate, icon, lb_name, bar } = this.ui;
    const { place, isDone, progress } = cell;
    const isCurrent = progress !== undefined;
    light.node.active = isDone || isCurrent;
    light.repeat(isCurrent ? "ui_chongwugaizao_liuguag" : "ui_chongwugaizao_dian");
    if (isDone) plate.source = "heroTransform/new_ui/cell_done";
    else plate.source = isCurrent ? "heroTransform/new_ui/cell_next" : "heroTransform/new_ui/cell_idle";
    icon.source = `toyTransform/new_ui/stage_${place}`;
    lb_name.string = i18n(STAGE_NAMES[place]!);
    bar.node.active = isCurrent;
    if (isCurrent) Object.assign(bar, { maxValue: 1, curValue: progress });
  }
}
