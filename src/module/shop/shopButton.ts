import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { ShopType_Shop_Enum } from "@/proxy/proto/ShopProto";
import { BTN_ID, BUTTON_TYPE, isUnlocked, mainButton } from "../main/MainBtnConfig";
import { NoticeType } from "../notice/NoticeType";
import { ShopMgr } from "./ShopMgr";

mainButton(BTN_ID.Shop, {
  icon: "hangup/new_ui/common_icon_heishi",
  label: "黑市",
  buttonType: BUTTON_TYPE.LEFT_BOTTOM,
  noticeType: NoticeType.SHOP_ShopTypeRefresh,
  isOpenFunc: () => isUnlocked(Feature.ShopMystical),
  clickFunc: () => ShopMgr.Ins.openByType({ shopType: ShopType_Shop_Enum.ShopTypeRefresh }),
});
