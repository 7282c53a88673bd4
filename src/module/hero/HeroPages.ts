import { Widget } from "@/engine/components/Widget";
import { Component } from "@/engine/Component";
import type { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";

/** Pages below a hero. The hero is hidden for a page that needs the whole height. */
@RefClass
export class HeroPages extends Component {
  hero: Node | null = null;
  /** Top of such a page, in pixels. */
  top = 0;
  private height = 0;

  set isAlone(isAlone: boolean) {
    const { node, hero, top } = this;
    if (hero!.active !== isAlone) return;
    hero!.active = !isAlone;
    if (isAlone) this.height = node.height;
    else node.height = this.height;
    node.getComponent(Widget)!.top = isAlone ? top : null;
  }
}
