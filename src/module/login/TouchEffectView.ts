import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { BaseView } from "@/core/view/BaseView";
import { Component } from "@/engine/Component";
import type { Prefab } from "@/engine/Prefab";
import type { TouchEvent } from "@/engine/Touch";
import { List } from "@/extension/basecore/List";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BtnEventType } from "@/extension/components/BtnEventType";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { GameButton } from "@/extension/game/GameButton";
import { GameSpine } from "@/extension/game/GameSpine";
import { bind } from "@/extension/view/ResBase";

/** Holds the effect's prefab. */
@RefClass
export class TouchEffect extends Component {
  gp_effect: Prefab | null = null;
}

/** Lies over the whole game and lets every touch through. In the EN region, an effect plays where the player taps. */
@RefClass
export class TouchEffectView extends bind(BaseView, { TouchEffectView: GameButton, effects: TouchEffect }) {
  override skinName = "login/prefabs/view/TouchEffectView";
  override isVital = true;
  override isBlockInputEvents = false;
  override isPlayDefaultCloseSound = false;
  override ignoreWidgetTopAdjust = true;
  override ignoreWidgetBottomAdjust = true;
  private swallowsTouches = false;
  private readonly _effectPool = new List<GameSpine>();

  override addEvents(): void {
    this.root.letsThrough = () => !this.swallowsTouches;
    this.listen(this.ui.TouchEffectView, BtnEventType.OnTouchStart, this.onTouch);
    this.switchTouchThough(0, [false]);
  }

  /** It stays with the page. */
  override close(): void {}

  /** With a truthy argument nothing beneath receives touches. */
  switchTouchThough(_event: number, [swallowsTouches]: EventArgs): void {
    this.swallowsTouches = !!swallowsTouches;
  }

  onTouch(_event: number, [touch]: EventArgs): void {
    if (ZoneUtils.Ins.area !== ZoneType.EN) return;
    const effect = this.getEff();
    const { x, y } = this.root.toLocal((touch as TouchEvent).point);
    effect.node.active = true;
    effect.node.setPosition(x, y);
    effect.restart("effect");
  }

  private getEff(): GameSpine {
    if (this._effectPool.length) return this._effectPool.removeAt(0)!;
    const node = this.ui.effects.gp_effect!.instantiate();
    const effect = node.getComponent(GameSpine)!;
    effect.setCompleteListener(() => this.effPlayDone(effect));
    this.root.addChild(node);
    return effect;
  }

  private effPlayDone(effect: GameSpine): void {
    effect.node.active = false;
    if (!this._effectPool.contains(effect)) this._effectPool.add(effect);
  }
}
