import { RefClass } from "@/extension/basecore/ClassUtils";
import { Component, watched } from "../Component";
import { Stage } from "../Stage";

/** Makes its node as high as the first child, up to a limit. For lists that scroll only when they are long. */
@RefClass
export class FitHeight extends Component {
  override readonly sizesNode = true;
  @watched declare max: number;

  constructor() {
    super();
    this.max = Infinity;
  }

  changed(): void {
    if (this.node) Stage.Ins.arrange(this);
  }

  override arrange(): void {
    const [content] = this.node.children;
    if (content) this.node.height = Math.min(content.height, this.max);
  }
}
