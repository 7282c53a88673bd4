/** Events of a button; the argument is the touch. */
export enum BtnEventType {
  OnTouchStart,
  /** A touch that began on the button ends over it. */
  OnTouchEnd,
  OnTouchTap,
  /** A touch that began on the button is cancelled outside it. */
  OnTouchReleaseOutSide,
}
