import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { onReconnected } from "@/core/manager/reconnect";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { Node, NodeEvent } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { AbyssMazeHeroInfo_AbyssMazeHero_S2C as HeroInfo } from "@/proxy/proto/AbyssMazeHeroProto";
import { AbyssMazeHeroProxy } from "@/proxy/proxy/AbyssMazeHeroProxy";
import { TestProxy } from "@/proxy/proxy/TestProxy";
import { openScreen } from "../common/openScreen";
import { openMode } from "../entrance/PveEntranceConfig";
import { FormationHost } from "../hero/FormationHost";
import { CopiesSelecter } from "../hero/formationSelecter/CopiesSelecter";
import { MineClearanceModule, MineClearanceModuleEventType as Event } from "./MineClearanceModule";

/** Number of tries to load the heroes, and seconds per try. */
const REQUESTS = { max: 3, seconds: 4 };

/** Lets the player choose the heroes of a run. */
@RefClass
export class MineFormationView extends bind(FormationHost, { enter_btn: CommonButtonComponent, _BlockInput: Node }) {
  /** Resets the maze, since a run under way already has its heroes. */
  static override demo(): void {
    TestProxy.Ins.MakeTestOperRequest({ cmd: "resetAbyssMaze" });
  }

  override skinName = "MineClearance/prefabs/mine_formation_view";
  override isOpaque = true;
  /** Number of tries left. */
  private MaxRequestNum = REQUESTS.max;

  override addEvents(): void {
    super.addEvents();
    const { enter_btn, _BlockInput } = this.ui;
    // Opens the maze once the run has begun, whichever message says so.
    this.listen(MineClearanceModule.Ins, Event.updateInfo, () => {
      if (MineClearanceModule.Ins.getModuleData()?.status) openMode("MineClearanceView");
    });
    this.listen(MineClearanceModule.Ins, Event.updateFormationList, this.updateView_this);
    this.listen(MineClearanceModule.Ins, [Event.fakePutDown, Event.fakeExtend], this.onTeamUpdate);
    this.listen(MineClearanceModule.Ins, Event.closeBolckInputEvent, this.CloseBlockInput);
    // No reply contains the current choice. After a reconnection, a swap of nothing sends it again.
    this.undo(onReconnected(() => this.ui.formation.data?.onHeroSwap?.(0, 0)));
    this.listen(_BlockInput, NodeEvent.TouchEnd, () => PopMgr.Ins.show(i18n("数据加载中...")));
    this.onPress(enter_btn, () => openScreen("TipsView"));
  }

  override removeEvents(): void {
    stopTweens(this.ui._BlockInput);
  }

  override updateView(): void {
    this.ui._BlockInput.active = true;
    this.MaxRequestNum = REQUESTS.max;
    this.load();
  }

  private load(): void {
    const { _BlockInput } = this.ui;
    if (!this.MaxRequestNum) {
      PopMgr.Ins.show(i18n("加载超时"));
      return this.close();
    }
    this.MaxRequestNum--;
    MineClearanceModule.Ins.clearProxy();
    stopTweens(_BlockInput);
    tween(_BlockInput).delay(REQUESTS.seconds).call(() => this.load()).start();
  }

  private updateView_this(): void {
    const maze = MineClearanceModule.Ins;
    const find = (uuid: string): HeroInfo | undefined => maze.getFormationHeroByUUid(uuid);
    this.showTeam(new CopiesSelecter(find, () => maze.getFormationHeroList(), AbyssMazeHeroProxy.Ins, maze.sentTeam));
    maze.dispatchEvent(Event.closeBolckInputEvent);
  }

  private CloseBlockInput(): void {
    stopTweens(this.ui._BlockInput);
    this.ui._BlockInput.active = false;
  }
}
