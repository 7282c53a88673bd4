const MOST = 20;

/** Undo history with one step per gesture. */
export class EditHistory<Edit> {
  private readonly steps: Edit[][] = [];
  private applied = 0;
  private open: Edit[] | undefined;

  constructor(private readonly apply: (edit: Edit, isUndone: boolean) => void) {}

  add(edit: Edit): void {
    if (!this.open) {
      this.steps.length = this.applied;
      this.steps.push((this.open = []));
      if (this.steps.length > MOST) this.steps.shift();
      this.applied = this.steps.length;
    }
    this.open.push(edit);
  }

  /** Ends the current step; later edits belong to the next gesture. */
  endStep(): void {
    this.open = undefined;
  }

  undo(): void {
    this.endStep();
    if (this.applied) for (const edit of this.steps[--this.applied]!.toReversed()) this.apply(edit, true);
  }

  redo(): void {
    this.endStep();
    if (this.applied < this.steps.length) for (const edit of this.steps[this.applied++]!) this.apply(edit, false);
  }

  clear(): void {
    this.endStep();
    this.steps.length = this.applied = 0;
  }
}
