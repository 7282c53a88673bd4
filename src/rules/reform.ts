/** What comes next for a toy or a treasure that is being transformed. */
export enum ReformStep {
  Level,
  Section,
  /** Only treasures have them. */
  Star,
  Done,
}
