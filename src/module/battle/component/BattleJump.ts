import type { Node } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import { NodePoolForListHelper } from "@/extension/pool/NodePoolForListHelper";
import { Mathf } from "@/extension/utils/Mathf";
import { BattleBaseWidget } from "./BattleBaseWidget";

/** Number of heights at which texts appear in turn. */
const LANES = 4;

/** Texts that pop up above fighters, one per fighter at a time. */
export abstract class BattleJump<T extends { entityId: number }> extends BattleBaseWidget {
  msgPanel: Node | null = null;
  msgPrefab: Prefab | null = null;
  /** Seconds between two texts of a fighter, and for which each is shown. */
  intervalTime = 0.07;
  showtime = 0.7;
  intervalHeight = 34;
  /** Greatest distance from the middle, so that texts aren't cut off at the sides. */
  edge = 300;
  private queue: T[] = [];
  private _empty = true;
  private _cd = 0;
  private lane = 0;
  private pool: NodePoolForListHelper | null = null;

  override onLoad(): void {
    this.pool = this.node.addComponent(NodePoolForListHelper);
  }

  override onEnter(): void {
    this.reset();
  }

  override onExit(): void {
    this.reset();
  }

  override reset(): void {
    this._empty = this.queue.length === 0;
    this._cd = 0;
  }

  override clear(): void {
    this.queue = [];
    this.reset();
  }

  override update(dt: number): void {
    this._cd -= dt * this.timeScale;
    if (this._empty || this._cd > 0) return;
    const shownIds = new Set<number>();
    this.queue = this.queue.filter((jump) => {
      if (shownIds.has(jump.entityId)) return true;
      shownIds.add(jump.entityId);
      this.show(jump);
      return false;
    });
    this._empty = this.queue.length === 0;
    this._cd = this.intervalTime;
  }

  protected push(jump: T): void {
    this.queue.push(jump);
    this._empty = false;
  }

  /** Animates a text's node, then calls `end`. */
  protected abstract play(node: Node, jump: T, end: () => void): void;

  private show(jump: T): void {
    const { pool, msgPanel, msgPrefab } = this;
    const model = this.hud?.getEntity(jump.entityId);
    if (!model || !msgPanel || !msgPrefab || !pool) return;
    const node = pool.getNode(() => msgPrefab.instantiate());
    const { x, y } = model.hitPlace;
    this.lane = (this.lane + 1) % LANES;
    node.setPosition(Mathf.clamp(x + (this.lane - 1.5) * 22, -this.edge, this.edge), y + this.lane * this.intervalHeight);
    msgPanel.addChild(node);
    this.play(node, jump, () => pool.putNode(node));
  }
}
