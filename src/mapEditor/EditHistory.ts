const MAX_STEPS = 20;

/** Undo history with one step per gesture. */
export class EditHistory<Edit> {
  private readonly steps: Edit[][] = [];
  /** Number of steps that aren't undone. */
  private appliedSteps = 0;
  private currentStep: Edit[] | undefined;

  constructor(private readonly apply: (edit: Edit, options: { isUndone: boolean }) => void) {}

  add(edit: Edit): void {
    if (!this.currentStep) {
      this.currentStep = [];
      this.steps.length = this.appliedSteps;
      this.steps.push(this.currentStep);
      if (this.steps.length > MAX_STEPS) this.steps.shift();
      this.appliedSteps = this.steps.length;
    }
    this.currentStep.push(edit);
  }

  /** Ends the current step; later edits belong to the next gesture. */
  endStep(): void {
    this.currentStep = undefined;
  }

  undo(): void {
    this.endStep();
    if (!this.appliedSteps) return;
    this.appliedSteps--;
    for (const edit of [...this.steps[this.appliedSteps]!].reverse()) this.apply(edit, { isUndone: true });
  }

  redo(): void {
    this.endStep();
    if (this.appliedSteps === this.steps.length) return;
    const step = this.steps[this.appliedSteps]!;
    this.appliedSteps++;
    for (const edit of step) this.apply(edit, { isUndone: false });
  }

  clear(): void {
    this.endStep();
    this.steps.length = this.appliedSteps = 0;
  }
}
