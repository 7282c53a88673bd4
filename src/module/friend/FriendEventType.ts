export enum FriendEventType {
  INFO_UPDATE = 1,
  REQUEST_UPDATE = 2,
  BLACK_UPDATE = 3,
  GIFT_UPDATE = 4,
  CAN_UPDATE = 5,
  RECOMMEND_UPDATE = 6,
  PET_UPDATE = 7,
  S_PET_INFO_UPDATE = 8,
  CAN_RECORD_UPDATE = 9,
  POWER_INFO_UPDATE = 10,
  /** The damage in a homeland has been fetched. Carries the owner's id. */
  DisturbInfoUpdate = 11,
  /** Something more is damaged. Carries the owner's id and the damaged thing. */
  DisturbRResponse = 12,
  /** Damage has been cleaned. Carries the owner's id and the cleaned things. */
  ClearHomeRResponse = 13,
  GetPlayerCanInfo = 14,
  SEARCH_UPDATE = 15,
}
