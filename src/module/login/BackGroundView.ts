import { AgentConfig } from "@/core/agent/AgentConfig";
import { AgentEventType } from "@/core/agent/AgentEventType";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { whenGameLoaded } from "@/core/agent/gameCode";
import { PerformType } from "@/core/constant/ClientEnum";
import { DeviceUtils } from "@/core/utils/DeviceUtils";
import { hasInstaller } from "@/core/utils/installer";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { BaseView } from "@/core/view/BaseView";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { Component } from "@/engine/Component";
import { ease } from "@/engine/ease";
import { Node } from "@/engine/Node";
import { Stage } from "@/engine/Stage";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { port } from "@/extension/basecore/port";
import { GameSprite } from "@/extension/game/GameSprite";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { bind } from "@/extension/view/ResBase";

/** Installs the client that the page offers. */
export const installClient = port((): void => {});

const OFFER_DELAY_SECONDS = 2;
/** How far the offer's button moves up and down, in pixels. */
const BUTTON_MOVE = 15;

/** Gives its node the size of the window, which may be wider than the canvas. */
@RefClass
export class WindowSize extends Component {
  override arrange(): void {
    const { size, side } = Stage.Ins;
    this.node.setSize(size.width + 2 * side, size.height);
  }
}

/** Holds content beside the game, and hides it where the margin is too narrow. */
@RefClass
export class SideRoom extends WindowSize {
  /** Least width in pixels. */
  least = 0;

  override arrange(): void {
    super.arrange();
    for (const child of this.node.children) child.active = Stage.Ins.side >= this.least;
  }
}

/** Fills the margin beside the game. */
@RefClass
export class SidePicture extends Component {
  /** Shown unless the sprite has been given another picture. It's only loaded once the margin is visible. */
  picture = "";
  private minWidth = 0;

  override onLoad(): void {
    this.minWidth = this.node.width;
  }

  override arrange(): void {
    const { side } = Stage.Ins;
    this.node.width = Math.max(side, this.minWidth);
    const sprite = this.getComponent(GameSprite)!;
    sprite.enabled = side > 0;
    if (side) sprite.source ||= this.picture;
  }
}

/** Scenery beside the game in a wide window, with an offer to install the client. */
@RefClass
export class BackGroundView extends bind(BaseView, {
  scenery_left: GameSprite,
  scenery_right: GameSprite,
  install_exe_gp: Node,
  install_exe_btn: CommonButtonComponent,
}) {
  override skinName = "login/prefabs/view/backGroundView";
  override isVital = true;
  override isBlockInputEvents = false;
  override isPlayDefaultCloseSound = false;
  override ignoreWidgetTopAdjust = true;
  override ignoreWidgetBottomAdjust = true;
  private _installExeBtnTimer = 0;

  override addEvents(): void {
    this.onPress(this.ui.install_exe_btn, () => whenGameLoaded(() => installClient()));
    this.listen(AgentMgr.Ins, AgentEventType.AgentConfigAllLoadDone, this.onConfigLoaded);
    // The page may have brought the configuration along.
    if (AgentConfig.Ins.loadAgentSucc) this.onConfigLoaded();
  }

  /** Shows the game's scenery, once there is one. */
  override updateView(scenery?: string): void {
    const { scenery_left, scenery_right } = this.ui;
    if (scenery) scenery_left.source = scenery_right.source = scenery;
  }

  /** It stays with the page. */
  override close(): void {}

  override onClose(): void {
    this.stopOffer();
  }

  private stopOffer(): void {
    TimeMgr.Ins.remove(this._installExeBtnTimer);
    this._installExeBtnTimer = 0;
    stopTweens(this.ui.install_exe_btn.node);
  }

  private onConfigLoaded(): void {
    this.stopOffer();
    this.ui.install_exe_gp.active = false;
    const isOn = SDKMgr.Ins.getPerformConfig<unknown>(PerformType.H5GuideInstall, 0);
    const canOffer = isOn && DeviceUtils.Ins.IsPC && !DeviceUtils.Ins.IsNative && hasInstaller();
    if (canOffer) this._installExeBtnTimer = TimeMgr.Ins.callLater(OFFER_DELAY_SECONDS, this.showOffer, this);
  }

  private showOffer(): void {
    this._installExeBtnTimer = 0;
    const { install_exe_gp, install_exe_btn } = this.ui;
    install_exe_gp.active = true;
    const smoothly = { ease: ease.inOutSine };
    tween(install_exe_btn.node).to(1, { y: BUTTON_MOVE }, smoothly).to(1, { y: -BUTTON_MOVE }, smoothly).repeat().start();
  }
}
