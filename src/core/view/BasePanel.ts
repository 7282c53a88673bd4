import type { Point } from "@/engine/geometry";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseView } from "./BaseView";

/** Dialogs and pop-up panels: over a dark backdrop, scaled in. */
@RefClass
export class BasePanel extends BaseView {
  /** A tap on the backdrop, beside the panel's root, closes the panel. */
  isClickMaskerToClose = true;
  /** Seconds that it stands before such a tap closes it, where it opens among taps for what lies beneath. */
  calm = 0;
  /** Seconds of the backdrop's fade. */
  maskDuration = 0.2;
  /** The backdrop's opacity, from 0 to 255. */
  darkAlpha = 178;

  /** Where a tap on the backdrop is meant for what lies beneath, too. */
  reachesBeneath(_at: Point): boolean {
    return false;
  }

  /** Without a backdrop it only tells something, and taps reach what lies beneath. */
  get hasBackdrop(): boolean {
    return this.darkAlpha > 0 || this.isClickMaskerToClose;
  }
}
