export enum RGEventType {
  /** With the message. */
  RGFail = 0,
  /** With the downloaded fraction, and the sizes as text. */
  RGProgression = 1,
  /** With the message. */
  RGSuccess = 2,
}
