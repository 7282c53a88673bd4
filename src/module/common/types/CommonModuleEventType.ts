/** What features tell each other through the common controller. */
export enum CommonModuleEventType {
  /** With the type of the announcement that can't be had. */
  AnnouncementEmpty,
  /** With the last record that it showed. */
  CloseCommonRewardView,
  /** With a record that joins the open pop-up. */
  OndCommonRewardItemAdd,
  CommonRewardViewRefreshAdvState,
  /** The player goes where there is more of something: what stands in the way closes. */
  ItemAccessJump,
  BeforeRestart,
  SwitchMainViewSubView,
  /** With the kinds of unlock whose features may have opened. */
  UnlockTypeUpdate,
  OnClickBattleStatisticItem,
  BlockTouchEvent,
  RefreshCommonSimpleFormationView,
  /** Another full-screen view is in the middle: whether the bottom menu leads to it. */
  FullScreenChange,
}
