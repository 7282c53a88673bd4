import { BaseView } from "@/core/view/BaseView";
import { RefClass } from "@/extension/basecore/ClassUtils";

/** Blocks touches on the game until it has begun. */
@RefClass
export class LoginEmptyView extends BaseView {
  override skinName = "login/prefabs/view/login/loginEmptyView";
  override isPlayDefaultCloseSound = false;
}
