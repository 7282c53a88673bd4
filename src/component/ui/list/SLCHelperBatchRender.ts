import { ConstListRender } from "@/core/render/ConstListRender";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { SLCHelperBase } from "./SLCHelperBase";

/** Lets the renderer reuse its work on the items of a list while that scrolls. */
@RefClass
export class SLCHelperBatchRender extends SLCHelperBase {
  override onLoad(): void {
    this.list.content.addComponent(ConstListRender);
  }
}
