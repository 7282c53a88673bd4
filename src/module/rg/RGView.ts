import { AgentConfig, hotUpdate } from "@/core/agent/AgentConfig";
import { RGEventType } from "@/core/manager/RGMgr/RGEventType";
import { rgText } from "@/core/manager/RGMgr/RGLanguageText";
import { RGMgr } from "@/core/manager/RGMgr/RGMgr";
import { BaseView } from "@/core/view/BaseView";
import { ProgressBar } from "@/engine/components/ProgressBar";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import { openScreen } from "../common/openScreen";

const elements = {
  updateGroup: Node,
  updateProgressBar: ProgressBar,
  percentText: GameLabel,
  sizeText: GameLabel,
  updateInfo: GameLabel,
  cur_version_lb: GameLabel,
  retryBtn: GameButton,
  Label: GameLabel,
};

/** Shows the progress of the hot update, until the restart into the new version. */
@RefClass
export class RGView extends bind(BaseView, elements) {
  override skinName = "login/prefabs/view/rg/RGView";
  override isPlayDefaultCloseSound = false;
  override isOpaque = true;

  override init(root: Node): void {
    super.init(root);
    this.ui.Label.string = rgText("重试");
  }

  override addEvents(): void {
    const update = RGMgr.Ins;
    if (update) {
      this.listen(update, RGEventType.RGFail, this._onRGFailHandler);
      this.listen(update, RGEventType.RGSuccess, this._onRGSuccessHandler);
      this.listen(update, RGEventType.RGProgression, this._onUpdateProgressionHandler);
    }
    this.onPress(this.ui.retryBtn, this._onRetryBtnTouchEndHandler);
  }

  override updateView(): void {
    const { numR } = AgentConfig.Ins;
    this.ui.cur_version_lb.string = `R${RGMgr.Ins?.curNumR ?? numR} → R${numR}`;
    this.ui.updateGroup.active = false;
    this.showMessage(rgText("检查中. . ."));
    RGMgr.Ins?.startUpdate(numR);
  }

  _onRGFailHandler(_event: number, [message]: EventArgs): void {
    this.showMessage(message, !RGMgr.Ins!.isRunning);
  }

  _onRGSuccessHandler(_event: number, [message]: EventArgs): void {
    this.showMessage(message);
  }

  _onUpdateProgressionHandler(_event: number, [progress, size]: EventArgs): void {
    const { updateGroup, updateProgressBar, percentText, sizeText } = this.ui;
    if (!updateGroup.active) this.showMessage(rgText("正在获取中..."));
    updateGroup.active = true;
    updateProgressBar.progress = progress;
    percentText.string = `${Math.floor(progress * 100)}%`;
    sizeText.string = `(${size})`;
  }

  _onRetryBtnTouchEndHandler(): void {
    RGMgr.Ins!._retry();
  }

  private showMessage(message: string, canRetry = false): void {
    this.ui.updateInfo.string = message;
    this.ui.retryBtn.node.active = canRetry;
  }
}

hotUpdate.fill((numR) => {
  if (!RGMgr.Ins?.checkUpdate(numR)) return false;
  openScreen(RGView);
  return true;
});
