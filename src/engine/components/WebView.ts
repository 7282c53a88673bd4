import { RefClass } from "@/extension/basecore/ClassUtils";
import { webPages } from "@/platform/webPages";
import { Component } from "../Component";
import { Stage } from "../Stage";

/** A web page in the node's place, above all that the canvas shows. */
@RefClass
export class WebView extends Component {
  private closePage: (() => void) | undefined;

  get isOpen(): boolean {
    return !!this.closePage;
  }

  /** `onMessage` is called with each message of the page. */
  open(address: string, onMessage: (message: unknown) => void): void {
    this.close();
    this.closePage = webPages.open({ address, place: () => Stage.Ins.onCanvas(this.node.worldRect), onMessage });
  }

  close(): void {
    this.closePage?.();
    this.closePage = undefined;
  }

  override onDisable(): void {
    this.close();
  }
}
