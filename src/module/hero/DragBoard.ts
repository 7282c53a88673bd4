import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { type Node, NodeEvent } from "@/engine/Node";
import { TAP_DISTANCE, type TouchEvent } from "@/engine/Touch";
import { BaseComponent } from "@/extension/components/BaseComponent";

/** A board with heroes that can be dragged to other positions. */
export abstract class DragBoard<Data> extends BaseComponent<Data> {
  /** Nodes of the positions, in order. */
  posNodes: Node[] = [];
  /** Carries the model of a dragged hero. */
  moveModelNode: Node | null = null;
  blockTouch = false;
  /** The touched position, if it has a hero; otherwise 0. */
  protected from = 0;
  /** Whether that hero is being dragged. */
  protected isDragging = false;

  protected abstract uuidOn(pos: number): string | undefined;
  /** Called when dragging a hero begins (`isLifted`) and when it ends. */
  protected abstract setLifted(pos: number, isLifted: boolean): void;
  protected abstract onTap(uuid: string, pos: number): void;
  protected abstract move(from: number, to: number): void;

  override onEnable(): void {
    this.moveModelNode!.active = false;
    this.node.oneFinger = true;
    this.posNodes.forEach((node, i) => {
      this.listen(node, NodeEvent.TouchStart, () => this.onTouch(i + 1));
      this.listen(node, NodeEvent.TouchMove, this.onMove);
      this.listen(node, [NodeEvent.TouchEnd, NodeEvent.TouchCancel], this.onDrop);
    });
  }

  private onTouch(pos: number): void {
    const canDrag = !this.blockTouch && !!this.uuidOn(pos);
    this.from = canDrag ? pos : 0;
  }

  private onMove({ point, startX, startY }: TouchEvent): void {
    const { from, moveModelNode } = this;
    if (!from || !moveModelNode) return;
    if (!this.isDragging && Math.hypot(point.x - startX, point.y - startY) > TAP_DISTANCE) {
      this.isDragging = true;
      moveModelNode.active = true;
      const modelIn = (node: Node): HeroDynamicModel => node.getComponentInChildren(HeroDynamicModel)!;
      modelIn(moveModelNode).model = modelIn(this.posNodes[from - 1]!).model;
      this.setLifted(from, true);
    }
    const { x, y } = moveModelNode.parent!.toLocal(point);
    moveModelNode.setPosition(x, y);
  }

  private onDrop({ point, simulated }: TouchEvent): void {
    const { from, isDragging } = this;
    this.from = 0;
    this.isDragging = false;
    this.moveModelNode!.active = false;
    const uuid = from ? this.uuidOn(from) : undefined;
    if (!uuid) return;
    if (isDragging) this.setLifted(from, false);
    const to = this.posNodes.findIndex((node) => node.hit(point)) + 1;
    if (simulated || !to) return;
    if (isDragging && to !== from) this.move(from, to);
    else if (!isDragging) this.onTap(uuid, from);
  }
}
