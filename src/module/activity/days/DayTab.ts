import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";

export interface Day {
  text: string;
  background: string;
  isChosen: boolean;
  /** Text below the day, unless it's locked or done. */
  note?: string;
  isLocked?: boolean;
  isDone?: boolean;
  /** Whether the day has a red dot. */
  isDue?: boolean;
}

/** A tab for one of several days (`activity/prefabs/day_tab`). */
@RefClass
export class DayTab extends bind(BaseComponent<Day>, {
  bg: GameSprite, lb_day: GameLabel, lb_note: GameLabel, lock: Node, done: Node, dot: Node,
}) {
  override setData(day: Day): void {
    super.setData(day);
    const { bg, lb_day, lb_note, lock, done, dot } = this.ui;
    bg.source = day.background;
    this.getComponent(GameButton)!.enabled = !day.isChosen;
    lb_day.string = day.text;
    lb_note.string = day.isLocked || day.isDone ? "" : (day.note ?? "");
    lock.active = !!day.isLocked;
    done.active = !!day.isDone;
    dot.active = !!day.isDue;
  }
}
