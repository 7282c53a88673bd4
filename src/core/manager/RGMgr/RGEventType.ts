export enum RGEventType {
  /** The message. */
  RGFail = 0,
  /** The share that has come, and the sizes as text. */
  RGProgression = 1,
  /** The message. */
  RGSuccess = 2,
}
