/** The layers, from the back to the front. */
export enum UILayerType {
  /** The main full-screen screens, side by side. */
  FullScreen,
  Menu,
  Battle,
  /** Ordinary screens, panels, dialogs and reward pop-ups. */
  View,
  /** Small games, and the tutorial. */
  ExtGame,
  Tooltip,
  PopTip,
  SideCover,
  /** Messages, and what covers everything, such as the panel for a lost connection. */
  Post,
  GM,
}

/** Events of the view manager; the argument is the view's name. */
export enum UIEventType {
  Open,
  OpenAnimationDone,
  StartCloseAnimation,
  Close,
  /** The slide of the full-screen layer has finished. */
  TweenPlayDone,
}

/** Pop-ups of one group are shown one after another. */
export enum ExclusiveGroup {
  Group1,
  /** The battle report and the end of a chapter, shown one after the other. */
  Chapter,
}

/** Panels of an editor. No view uses them. */
export enum EditorLayerType {
  Hieracrchy = 0,
  Inspector = 1,
}

/** Of a group's waiting pop-ups, the one with the highest number opens first. Those with 0 hold up only each other. */
export const MutuallyExclusiveViewOrder = {
  AfterLoginViewClose: 999,
  ActViewPLT: 12,
  Announcement: 11,
  HangupBattleOfflineRewardView: 10,
  CommonRewardView: 9,
  PlayerLevelUpPanel: 8,
  HangupBattleResultView: 3,
  ModuleOpenView: 2,
  HangupSectionPassView: 1,
  ActView: 0,
  TournamentPopView: 5,
  ActView428: 555,
} as const;
