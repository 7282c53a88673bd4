export enum ActivityModuleEventType {
  /** An activity has begun, or its settings or dates have changed; the argument is its code. */
  INFO_UPDATE = 0,
  /** The list of running activities has changed. */
  INFOS_UPDATE = 1,
  /** An activity's data has changed; the arguments are its code and the previous data. */
  DATA_UPDATE = 2,
  /** An operation has been answered: the request's args, the reply. */
  ON_OPE_CB = 3,
  SHOW_TRIGGER_GIFT = 4,
  CHANGE_ENTR_BG_COLOR = 5,
  UPDATE_ENTR_VIEW = 6,
  BLOCkVIEW = 7,
  LANTERNPRAY_DATA_UPDATE = 8,
  BLOCkVIEW_LIST = 9,
  UPDATE_TOP_RESOURCE_BAR = 10,
  CHANGECOST = 11,
  UPDATA_ACT412_HERO_ITEM = 12,
  /** The player agrees to a conversion that was previewed; with the hero before and after it. */
  UPDATA_ACT412_Trans_Success = 13,
  BATTLE_START = 14,
  BATTLE_END = 15,
  UPDATA_ACT414_TRUE_GET = 16,
  UPDATA_ACT414_SELECT_BIG = 17,
  UPDATA_ACT419_CONFIRM_HERO = 18,
  UPDATA_ACT422_CLICK_ONCE = 19,
  UPDATA_ACT423_REFRESH_VIEW = 20,
  UPDATA_ACT27_FIGHT_VEC = 21,
  UPDATA_ACT385_GET_REWARD = 22,
  UPDATA_ACT428_Click_SERVER = 23,
  /** Something that activities' rows depend on beside their data may have changed, such as the player's items; with their codes. */
  ROWS_UPDATE = 24,
}
