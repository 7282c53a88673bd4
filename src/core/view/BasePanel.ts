import type { Point } from "@/engine/geometry";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseView } from "./BaseView";

/** Base of dialogs and pop-up panels: with a dark backdrop, and scaled in. */
@RefClass
export class BasePanel extends BaseView {
  /** Whether a tap on the backdrop closes the panel. */
  isClickMaskerToClose = true;
  /** Seconds before such a tap closes the panel, for panels that open while the player taps something else. */
  tapDelaySeconds = 0;
  /** Seconds of the backdrop's fade. */
  maskDuration = 0.2;
  /** The backdrop's opacity, from 0 to 255. */
  darkAlpha = 178;

  /** Whether a tap on the backdrop is also meant for what lies beneath. */
  reachesBeneath(_at: Point): boolean {
    return false;
  }

  /** Whether the panel has a backdrop. Without one, taps reach what lies beneath. */
  get hasBackdrop(): boolean {
    return this.darkAlpha > 0 || this.isClickMaskerToClose;
  }
}
