import { BaseComponent } from "@/extension/components/BaseComponent";
import { ScrollerListComponent } from "./ScrollerListComponent";

/** Base of components that add a behaviour to the scroller list on their node. */
export abstract class SLCHelperBase extends BaseComponent {
  protected get list(): ScrollerListComponent {
    return this.getComponent(ScrollerListComponent)!;
  }
}
