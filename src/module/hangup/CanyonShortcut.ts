import { SubView } from "@/core/view/SubView";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { CanyonEventType, CanyonModule } from "../canyon/CanyonModule";
import { weekday } from "../entrance/PveEntranceConfig";

const SUNDAY = 7;

/** Leads back to the run in the canyon that is under way. */
export class CanyonShortcut extends bind(SubView, { btn_canyon: GameButton, lb_canyon_tip2: GameLabel }) {
  override addEvents(): void {
    this.listen(CanyonModule.Ins, CanyonEventType.StageInfoUpdate, this.updateCanyonBtn);
    this.listen(this.ui.btn_canyon, BtnEventType.OnTouchTap, () => CanyonModule.Ins.openCanyonMainView());
    this.updateCanyonBtn();
  }

  private updateCanyonBtn(): void {
    const { isRunning, stageInfo } = CanyonModule.Ins;
    this.ui.btn_canyon.node.active = isRunning && weekday() !== SUNDAY;
    this.ui.lb_canyon_tip2.string = i18n`第${stageInfo?.stageId ?? 1}关`;
  }
}
