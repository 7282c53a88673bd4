export enum FriendPetModuleEventType {
  MasterUpdate = 0,
  PetListUpdate = 1,
  TimesInfoUpdate = 2,
  SelectPetListUpdate = 3,
  SelectPetListPullTimeUpdate = 4,
  EndWorkListUpdate = 5,
  PetRecordListUpdate = 6,
  BroadcastListUpdate = 7,
  LikeCountInfoUpdate = 8,
  /** Some of the player's own pets have changed their workplace. */
  PetEffectUpdate = 9,
  PetTodayWorkRewardUpdate = 10,
  GetRevengeListRResponse = 11,
  /** Carries the changed letter, if it's only one. */
  PetMailListUpdate = 12,
  ReadPetMailRResponse = 13,
  DelPetMailRResponse = 14,
}
