import { Widget } from "@/engine/components/Widget";
import { Component } from "@/engine/Component";
import type { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";

/** Pages below a hero, which is hidden for a page that needs the whole height. */
@RefClass
export class HeroPages extends Component {
  hero: Node | null = null;
  /** Top of a page without the hero, in pixels. */
  top = 0;
  /** Height of the pages below the hero. */
  private height = 0;

  set hidesHero(hidesHero: boolean) {
    const { node, hero, top } = this;
    const wasHidden = !hero!.active;
    if (hidesHero === wasHidden) return;
    hero!.active = !hidesHero;
    if (hidesHero) this.height = node.height;
    else node.height = this.height;
    node.getComponent(Widget)!.top = hidesHero ? top : null;
  }
}
