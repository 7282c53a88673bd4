export enum ShopType_Shop_Enum {
  ShopTypeRefresh = 1,
}
