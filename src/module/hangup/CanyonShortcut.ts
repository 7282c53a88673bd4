import { SubView } from "@/core/view/SubView";
import { GameButton } from "@/extension/game/GameButton";
import { GameRichText } from "@/extension/game/GameRichText";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { CanyonEventType, CanyonModule } from "../canyon/CanyonModule";
import { weekday } from "../entrance/PveEntranceConfig";

const SUNDAY = 7;

/** Leads back to the run in the canyon that is under way. */
export class CanyonShortcut extends bind(SubView, { btn_canyon: GameButton, lb_canyon_tip2: GameRichText }) {
  override addEvents(): void {
    this.listen(CanyonModule.Ins, CanyonEventType.StageInfoUpdate, this.updateCanyonBtn);
    this.onPress(this.ui.btn_canyon, () => CanyonModule.Ins.openCanyonMainView());
    this.updateCanyonBtn();
  }

  private updateCanyonBtn(): void {
    const { isRunning, stageInfo } = CanyonModule.Ins;
    this.ui.btn_canyon.node.active = isRunning && weekday() !== SUNDAY;
    const stage = i18n`第${`<color=#81ff70>${stageInfo?.stageId ?? 1}</color>`}关`;
    this.ui.lb_canyon_tip2.string = `<outline color=#000000 width=3>${stage}</outline>`;
  }
}
