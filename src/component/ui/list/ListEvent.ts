/** The first three are raised by lists, the others emitted by the nodes of items and passed on by those of lists. */
export enum ListEvent {
  ScrollBegin = 0,
  ScrollEnd = 1,
  ShowNodeUpdateFinish = 2,
  ListItemTouchStart = "ListItemTouchStart",
  /** With the item's index and whether it is to be selected. */
  ListItemTouched = "ListItemTouched",
  ListItemTouchCancel = "ListItemTouchCancel",
}
