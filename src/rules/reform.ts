/** The next step of transforming a toy or treasure. */
export enum ReformStep {
  Level,
  Section,
  /** Only for treasures. */
  Star,
  Done,
}
