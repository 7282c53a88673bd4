import { BaseView } from "@/core/view/BaseView";
import { RefClass } from "@/extension/basecore/ClassUtils";

/** The idle hub. */
@RefClass
export class HangUpView extends BaseView {
  override skinName = "hangup/prefabs/hangUpView";
  override isOpaque = true;

  /** The hub stays; its controller closes it on leaving the game. */
  override close(): void {}
}
