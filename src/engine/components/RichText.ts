import { RefClass } from "@/extension/basecore/ClassUtils";
import { SpriteFrame } from "../assets";
import { Bundle } from "../Bundle";
import type { Point } from "../geometry";
import { Node, NodeEvent } from "../Node";
import { parseRichText } from "../richText";
import { layOut, type Run, type Span } from "../text";
import type { TouchEvent } from "../Touch";
import { TextDrawable } from "./Label";
import { Sprite } from "./Sprite";

/** A text with tags for its look, pictures and links; its node takes the text's size. */
@RefClass
export class RichText extends TextDrawable {
  private readonly pictures: Node[] = [];
  private touchedLink: Run | undefined;

  constructor() {
    super();
    this.align = "left";
  }

  protected override layout(node: Node): void {
    const { maxWidth, lineHeight, align } = this;
    this.block = layOut(this.read(), { maxWidth, lineHeight, align });
    node.setSize(this.block.width, this.block.height);
    this.placePictures();
    node.off(NodeEvent.TouchStart, this.onTouchStart, this);
    node.off(NodeEvent.TouchEnd, this.onTouchEnd, this);
    if (this.block.runs.some((run) => run.click)) {
      node.letsThrough = (at) => !this.linkAt(at);
      node.on(NodeEvent.TouchStart, this.onTouchStart, this);
      node.on(NodeEvent.TouchEnd, this.onTouchEnd, this);
    }
  }

  protected read(): Span[] {
    return parseRichText(String(this.string ?? ""), this.styleOf(this.fontSize));
  }

  /** Shows the picture of a path on a node of the text. */
  protected showPicture(node: Node, path: string): void {
    const sprite = node.getComponent(Sprite) ?? node.addComponent(Sprite);
    sprite.fit = true;
    node.name = path;
    // The node may show another picture by now.
    const isCurrent = (): boolean => node.name === path;
    void Bundle.asset(path, SpriteFrame).then(
      (frame) => {
        if (isCurrent()) sprite.frame = frame;
      },
      () => {
        if (isCurrent()) sprite.showMissing(path);
      },
    );
  }

  /** Reuses the nodes of earlier pictures. */
  private placePictures(): void {
    const { x, y } = this.corner;
    const runs = this.block.runs.filter((run) => run.picture);
    for (const unusedNode of this.pictures.slice(runs.length)) unusedNode.active = false;
    runs.forEach((run, i) => {
      const node = (this.pictures[i] ??= new Node("picture"));
      node.active = true;
      node.setSize(run.picture!.width, run.picture!.height);
      node.setPosition(x + run.x + run.width / 2, y - run.y);
      if (node.parent !== this.node) this.node.addChild(node);
      this.showPicture(node, run.picture!.src);
    });
  }

  private linkAt(point: Point): Run | undefined {
    const { corner } = this;
    const at = this.node.toLocal(point);
    const x = at.x - corner.x;
    const y = corner.y - at.y;
    return this.block.runs.find((run) => run.click && x >= run.x && x <= run.x + run.width && Math.abs(y - run.y) <= run.height / 2);
  }

  private onTouchStart(event: TouchEvent): void {
    this.touchedLink = this.linkAt(event.point);
  }

  private onTouchEnd(event: TouchEvent): void {
    const link = this.touchedLink && this.linkAt(event.point);
    if (link && link.click === this.touchedLink!.click) this.node.emit(NodeEvent.TextLink, link.click!.handler, link.click!.param);
  }
}
