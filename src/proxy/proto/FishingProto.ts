export enum EFishType_Fishing_Enum {
  Big = 1,
  Middle = 2,
  Small = 3,
  Biological = 4,
}
