import { Component } from "@/engine/Component";
import { RefClass } from "../basecore/ClassUtils";
import { GameButton } from "../game/GameButton";
import { BtnEventType } from "./BtnEventType";
import type { Picked } from "../basecore/Undo";

/** Base of the game's own components: list cells, with the type of their entry, and parts of screens. */
@RefClass
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export class BaseComponent<Data = any> extends Component {
  /** Absent until there are data. */
  declare private entry?: Data;

  /** What the component shows. A list gives a cell other entries over time, so that it draws itself from this alone. */
  get data(): Data {
    return this.entry!;
  }

  set data(data: Data) {
    this.entry = data;
    this.setData(data);
  }

  /** Draws the data; a subclass calls this first. */
  setData(data: Data): void {
    this.entry = data;
  }

  /**
   * The same as `listen` for a tap on a button, or on a part that is one: itself, `this.onPress(this, act)`. What draws data takes
   * none before it has them.
   */
  protected onPress(button: Component, act: () => void): void {
    const draws = this.setData !== BaseComponent.prototype.setData;
    this.listen(button.getComponent(GameButton)!, BtnEventType.OnTouchTap, () => {
      if (!draws || "entry" in this) act.call(this);
    });
  }

  /** The same for a tap on an item of a list. */
  protected onPick<Entry>(list: Picked, act: (entry: Entry, index: number) => void): void {
    this._undo.add(list.hearPicks(act.bind(this)));
  }
}
