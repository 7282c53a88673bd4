import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import type { TilePlace } from "@/rules/tileStack";

export enum STATUS {
  Covered,
  Free,
  /** In the tray. */
  Queue,
  /** Below the tray. */
  Out,
  Gone,
}

export interface IMiniGameMatch3CardItem {
  place: TilePlace;
  kind: number;
}

/** A tile with a picture. */
@RefClass
export class MiniGameMatch3ItemComponent extends bind(BaseComponent<IMiniGameMatch3CardItem>, { spIcon: GameSprite, spMask: Node }) {
  private _status = STATUS.Covered;

  get status(): STATUS {
    return this._status;
  }

  set status(status: STATUS) {
    this._status = status;
    this.ui.spMask.active = status === STATUS.Covered;
  }

  override setData(data: IMiniGameMatch3CardItem): void {
    super.setData(data);
    this.ui.spIcon.source = `MiniGameMatch3/new_ui/ui/tile_${data.kind + 1}`;
  }

  flyTo(x: number, y: number, scale: number, seconds: number): void {
    stopTweens(this.node);
    tween(this.node).to(seconds, { x, y, scaleX: scale, scaleY: scale }).start();
  }

  vanish(): void {
    stopTweens(this.node);
    tween(this.node).to(0.1, { scaleX: 1.15, scaleY: 1.15 }).to(0.15, { scaleX: 0, scaleY: 0 }).call(() => this.node.destroy()).start();
  }
}
