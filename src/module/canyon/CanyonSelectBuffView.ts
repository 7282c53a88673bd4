import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { UIMgr } from "@/core/manager/UIMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { EarlyTaps } from "@/engine/EarlyTaps";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import type { SentRequest } from "@/extension/socket/SentRequest";
import { bind } from "@/extension/view/ResBase";
import { CanyonProxy } from "@/proxy/proxy/CanyonProxy";
import { openScreen } from "../common/openScreen";
import { CanyonBuffItem } from "./CanyonBuffItem";
import { CanyonBuffRewardView } from "./CanyonBuffRewardView";
import { CanyonEventType, CanyonModule } from "./CanyonModule";
import { demoRun } from "./demoRun";

export class CanyonSelectBuffViewVo {
  /** Whether a button chooses all due blessings at random. */
  isShowQuickSelectBtn = true;
}

/** Offers one of three blessings for the run. */
@RefClass
export class CanyonSelectBuffView extends bind(BasePanel, {
  slot_1: CanyonBuffItem,
  slot_2: CanyonBuffItem,
  slot_3: CanyonBuffItem,
  left_lb: GameLabel,
  quick_btn: CommonButtonComponent,
  sure_btn: CommonButtonComponent,
}) {
  static override readonly demo = (): CanyonSelectBuffViewVo => {
    demoRun();
    return new CanyonSelectBuffViewVo();
  };

  override skinName = "canyon/prefabs/view/canyon_select_buff_view";
  override tapDelaySeconds = 0.5;
  private request = new CanyonSelectBuffViewVo();
  /** `subType` of the chosen blessing. */
  private chosenType = 0;
  /** Choices left, including this one. */
  private num = 0;

  override addEvents(): void {
    const { quick_btn, sure_btn } = this.ui;
    this.listen(CanyonModule.Ins, CanyonEventType.ChallengeInfoUpdate, this.onUpdate);
    const chooseAll = (): SentRequest =>
      CanyonProxy.Ins.ChooseBuffByOneKeyRequest([({ buffs }) => {
        // This panel is closed by now. The run's screen beneath tells whether the player is still there.
        if (UIMgr.Ins.isOpen("CanyonBattleView")) openScreen(CanyonBuffRewardView, { buffs });
      }]);
    this.onPress(sure_btn, () => CanyonModule.Ins.requestStep(() => CanyonProxy.Ins.ChooseBuffRequest({ subType: this.chosenType })));
    this.onPress(quick_btn, () => CanyonModule.Ins.requestStep(chooseAll));
  }

  override updateView(request = new CanyonSelectBuffViewVo()): void {
    this.request = request;
    this.draw();
  }

  private onUpdate(): void {
    if (!CanyonModule.Ins.challengeInfo.pool) return this.close();
    this.draw();
    // A tap that comes right after the next offer was meant for the last one.
    EarlyTaps.Ins.onScreenAppeared(this.root);
  }

  private draw(): void {
    const { ui } = this;
    const { buffs = [], num = 0 } = CanyonModule.Ins.challengeInfo.pool ?? {};
    const offered = [...buffs];
    if (num !== this.num || !offered.some(({ subType }) => subType === this.chosenType)) this.chosenType = offered[0]?.subType ?? 0;
    this.num = num;
    [ui.slot_1, ui.slot_2, ui.slot_3].forEach((slot, i) => {
      const buff = offered[i];
      slot.node.active = !!buff;
      const isChosen = buff?.subType === this.chosenType;
      if (buff) slot.data = { buff, isChosen, onSelect: ({ subType = 0 }) => this.choose(subType) };
    });
    ui.left_lb.string = i18n`还可选择${num}次`;
    ui.quick_btn.node.active = this.request.isShowQuickSelectBtn && num > 1;
  }

  private choose(subType: number): void {
    this.chosenType = subType;
    this.draw();
  }
}
