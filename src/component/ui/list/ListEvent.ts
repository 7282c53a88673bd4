/** Lists raise the first three. The items' nodes emit the others, and the lists' nodes pass them on. */
export enum ListEvent {
  ScrollBegin = 0,
  ScrollEnd = 1,
  ShowNodeUpdateFinish = 2,
  ListItemTouchStart = "ListItemTouchStart",
  /** With the item's index, and whether it is to be selected. */
  ListItemTouched = "ListItemTouched",
  ListItemTouchCancel = "ListItemTouchCancel",
}
