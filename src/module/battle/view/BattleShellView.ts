import { UIMgr } from "@/core/manager/UIMgr";
import { BaseView } from "@/core/view/BaseView";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { BattleMgr } from "../BattleMgr";
import { BattleModule, BattleModuleEventType } from "../BattleModule";
import { BattleShellController, type IBattleShellView } from "../BattleShellController";
import { canSkip } from "../component/BattleControls";
import { makeDemoBattle } from "../demoBattle";
import { BattleLoading } from "./BattleLoading";

/** Shows battles of types without a screen of their own, until the last one is over. */
@RefClass
export class BattleShellView extends bind(BaseView, { battleLayer: Node, loading: Node }) implements IBattleShellView {
  static override readonly demo = (): object => {
    makeDemoBattle();
    return { battleType: BattleType.EBattleTypeTest };
  };

  override skinName = "battle/prefabs/view/battle_shell_view";
  override isOpaque = true;
  override ignoreWidgetTopAdjust = true;
  override ignoreWidgetBottomAdjust = true;
  private readonly loading = new BattleLoading(() => !!this.shell?.isLoading);
  private battleType: BattleType | undefined;
  protected shell: BattleShellController | undefined;

  override init(): void {
    this.loading.init(this.ui.loading);
  }

  override addEvents(): void {
    this.listen(BattleModule.Ins, BattleModuleEventType.BattleDataRemoved, () => this.closeAfterLast());
  }

  override updateView({ battleType }: { battleType: BattleType }): void {
    if (battleType === this.battleType) return this.shell!.start();
    this.leave();
    this.battleType = battleType;
    this.shell = new BattleShellController(BattleMgr.Ins.getRuntime(battleType));
    this.shell.link(this, this.ui.battleLayer);
  }

  /** Closes a stage's info that was opened while its battle was on its way. */
  override appear(): void {
    UIMgr.Ins.close("CommonStageInfoView");
  }

  /** Works like the skip button. A battle that is still loading ends without showing its result. */
  override quit(): void {
    const runtime = this.battleType === undefined ? undefined : BattleModule.Ins.getRuntime(this.battleType);
    if (runtime?.frame?.isBattling) {
      if (canSkip({ showsReason: true })) runtime.frame.onSkip();
      return;
    }
    if (runtime?.hasBattle()) BattleMgr.Ins.leaveWithoutResult(runtime.firstBattle());
    this.close();
  }

  override onClose(): void {
    this.leave();
    this.loading.dispose();
  }

  onStartLoadResources(): void {
    this.loading.show();
  }

  onFinishLoadResources(): void {
    this.loading.complete();
  }

  onBattleFrameShow(): void {}
  onBattleFrameHide(): void {}

  private closeAfterLast(): void {
    const type = this.battleType;
    if (type === undefined) return;
    // `BattleMgr` calls a type's own `closeView`.
    const isOver = !BattleModule.Ins.getRuntime(type)?.hasBattle();
    if (isOver && !BattleModule.Ins.getConfig(type)?.closeView) this.close();
  }

  private leave(): void {
    const { shell } = this;
    this.shell = undefined;
    this.battleType = undefined;
    shell?.unlink(this, BattleMgr.Ins.liveRoot);
    shell?.clear(true);
  }
}
