import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { ListEvent } from "@/component/ui/list/ListEvent";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import type { BTN_COLOR } from "@/core/constant/ClientEnum";
import type { Triple } from "@/config/table";
import { BasePanel } from "@/core/view/BasePanel";
import { EarlyTaps } from "@/engine/EarlyTaps";
import { Node } from "@/engine/Node";
import { bind } from "@/extension/view/ResBase";
import type { SummonerSkinState } from "./SummonerSkinState";

export interface CollectionCell<Entry> {
  entry: Entry;
  state: SummonerSkinState;
  isChoose: boolean;
  /** Whether it has the collection's special mark. */
  isMarked: boolean;
  click(): void;
}

/** A collection of all entries, owned or not, with a button for the chosen one. */
export abstract class CollectionPanel<Entry> extends bind(BasePanel, {
  content: ScrollerListComponent,
  /** Shown while more entries follow. */
  tips_1: Node,
  operateBtn: ColorCostBtnComponent,
}) {
  private entries: readonly Entry[] = [];
  /** The entry whose details are shown. */
  protected chosen: Entry | undefined;
  /** The entries that look chosen: those wished for, or the one tapped. */
  private framed: readonly Entry[] = [];

  protected abstract stateOf(entry: Entry): SummonerSkinState;
  protected abstract showChosen(entry: Entry, state: SummonerSkinState): void;
  protected abstract operate(entry: Entry, state: SummonerSkinState): void;

  override addEvents(): void {
    const { content, operateBtn } = this.ui;
    this.onPress(operateBtn, () => {
      if (this.chosen) this.operate(this.chosen, this.stateOf(this.chosen));
    });
    this.listen(content, ListEvent.ShowNodeUpdateFinish, this.updateRedpoint);
  }

  protected isMarked(_entry: Entry): boolean {
    return false;
  }

  /** Shows the entries in this order, and chooses the last of `wished`, or the first of all if that's empty. */
  protected showEntries(entries: readonly Entry[], wished = entries.slice(0, 1)): void {
    const chosen = wished.at(-1) ?? entries[0];
    this.entries = entries;
    this.chosen = chosen;
    this.framed = wished;
    this.draw();
    if (chosen) this.ui.content.scrollToIndex(entries.indexOf(chosen));
  }

  protected draw(): void {
    const { chosen, framed } = this;
    const cells = this.entries.map((entry): CollectionCell<Entry> => ({
      entry,
      state: this.stateOf(entry),
      isChoose: framed.includes(entry),
      isMarked: this.isMarked(entry),
      click: () => this.choose(entry),
    }));
    this.ui.content.replaceAll(cells);
    if (chosen) this.showChosen(chosen, this.stateOf(chosen));
  }

  protected updateButton(string: string, color: BTN_COLOR, cost?: readonly Triple[]): void {
    Object.assign(this.ui.operateBtn, { string, color, cost });
  }

  protected choose(entry: Entry): void {
    if (entry === this.chosen) return;
    this.chosen = entry;
    this.framed = [entry];
    this.draw();
  }

  /** Returns the entry `distance` places after the chosen one. */
  protected neighbour(distance: number): Entry | undefined {
    return this.chosen && this.entries[this.entries.indexOf(this.chosen) + distance];
  }

  protected chooseNeighbour(distance: number): void {
    const entry = this.neighbour(distance);
    if (entry) this.choose(entry);
  }

  /** Scrolls to the chosen entry, or to one some places before it. */
  protected scrollToChosen(placesBefore = 0): void {
    const { content } = this.ui;
    if (this.chosen) content.scrollToIndex(Math.max(0, this.entries.indexOf(this.chosen) - placesBefore));
    // Another entry may lie under the finger now.
    EarlyTaps.Ins.onScreenAppeared(content.node);
  }

  /** Shows whether more entries follow. */
  private updateRedpoint(): void {
    const { content, tips_1 } = this.ui;
    tips_1.opacity = content.endShowIndex < this.entries.length ? 255 : 0;
  }
}
