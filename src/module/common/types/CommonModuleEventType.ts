/** Events that features exchange through CommonModule. */
export enum CommonModuleEventType {
  /** Carries the type of the announcement that is missing. */
  AnnouncementEmpty,
  /** Carries the last record that was shown. */
  CloseCommonRewardView,
  /** Carries a record that joins the open pop-up. */
  OndCommonRewardItemAdd,
  CommonRewardViewRefreshAdvState,
  /** The player follows a link to more of something. Panels in the way close. */
  ItemAccessJump,
  BeforeRestart,
  SwitchMainViewSubView,
  /** Carries the types of unlock whose features may have opened. */
  UnlockTypeUpdate,
  OnClickBattleStatisticItem,
  BlockTouchEvent,
  RefreshCommonSimpleFormationView,
  /** Another full-screen view is shown. Carries whether it belongs to the bottom menu. */
  FullScreenChange,
}
