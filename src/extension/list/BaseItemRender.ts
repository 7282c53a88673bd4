import type { Node } from "@/engine/Node";
import { Mathf } from "../utils/Mathf";
import { ResBase } from "../view/ResBase";

/** Outside any view, but small enough for the renderer. */
const FAR = 1e7;

/** Draws one entry of an `ItemList` on a node of its own. */
export class BaseItemRender<Data = unknown> {
  /** The entry it shows; -1 while it is free. */
  index = -1;
  private _x = 0;
  private _y = 0;
  private _root: Node | undefined;
  private _resBase: ResBase | undefined;
  private _parent: Node | null = null;
  private _data: Data | undefined;

  get root(): Node | undefined {
    return this._root;
  }

  get ResBase(): ResBase | undefined {
    return this._resBase;
  }

  init(root: Node): void {
    this._root = root;
    this._resBase = new ResBase(root);
    if (this._parent) this.parent = this._parent;
    this.x = this._x;
    this.y = this._y;
  }

  /** The node that holds the root; null removes it. */
  set parent(parent: Node | null) {
    this._parent = parent;
    if (this._root && this._root.parent !== parent) this._root.parent = parent;
  }

  get x(): number {
    return this._x;
  }

  set x(x: number) {
    this._x = x;
    if (this._root) this._root.x = Mathf.clamp(x, -FAR, FAR);
  }

  get y(): number {
    return this._y;
  }

  set y(y: number) {
    this._y = y;
    if (this._root) this._root.y = y;
  }

  get data(): Data {
    return this._data!;
  }

  set data(data: Data) {
    this._data = data;
  }

  /** Hook that draws the data. */
  onDataChanged(): void {}
}
