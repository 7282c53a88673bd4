/** Role of the reader in a letter. */
export enum RecordWatchIdentity {
  None = 0,
  Pet = 1,
  Master = 2,
  OtherMaster = 3,
}

export enum FrientPetMailViewType {
  None = 0,
  PetMail = 1,
  CanRecord = 2,
}
