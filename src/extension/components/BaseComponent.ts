import { Component } from "@/engine/Component";
import { RefClass } from "../basecore/ClassUtils";
import { GameButton } from "../game/GameButton";
import { BtnEventType } from "./BtnEventType";
import type { PickableList } from "../basecore/Undo";

/** Base class of the game's components. `Data` is the type of a list cell's entry. */
@RefClass
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export class BaseComponent<Data = any> extends Component {
  /** Absent, not just undefined, until data is set. */
  declare private entry?: Data;

  /** What the component shows. Lists reuse cells for other entries, so a cell must draw itself from this alone. */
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
   * Calls `act` when a button is tapped, or a component on a button's node: `this.onPress(this, act)`. Components that draw data ignore
   * taps until they have it.
   */
  protected onPress(button: Component, act: () => void): void {
    const drawsData = this.setData !== BaseComponent.prototype.setData;
    this.listen(button.getComponent(GameButton)!, BtnEventType.OnTouchTap, () => {
      if (!drawsData || "entry" in this) act.call(this);
    });
  }

  /** Calls `act` when an item of a list is tapped. */
  protected onPick<Entry>(list: PickableList, act: (entry: Entry, index: number) => void): void {
    this.undo(list.addPickListener(act.bind(this)));
  }
}
