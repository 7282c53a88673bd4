import { BaseComponent } from "@/extension/components/BaseComponent";
import { ScrollerListComponent } from "./ScrollerListComponent";

/** Base of what adds a behaviour to the scroller list on its node. */
export abstract class SLCHelperBase extends BaseComponent {
  protected get list(): ScrollerListComponent {
    return this.getComponent(ScrollerListComponent)!;
  }
}
