import { PerformType } from "@/core/constant/ClientEnum";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { openScreen } from "../common/openScreen";
import { BTN_ID, BUTTON_TYPE, mainButton } from "../main/MainBtnConfig";
import { NoticeType } from "../notice/NoticeType";

mainButton(BTN_ID.CommunityWelfare, {
  icon: "hangup/new_ui/common_icon_cjfd",
  iconScale: 0.8,
  label: "社区福利",
  buttonType: BUTTON_TYPE.ICON,
  noticeType: NoticeType.COMMUNITY_WELFARE_ENTRANCE,
  unlockModule: Feature.Mail,
  isOpenFunc: () => !!SDKMgr.Ins.getPerformConfig<unknown>(PerformType.CommunityWelfareEntrance, false),
  clickFunc: () => openScreen("CommunityWelfareEntrance"),
});

mainButton(BTN_ID.LiveSteam, {
  icon: "hangup/ui/sq_icon_zhibo",
  label: "直播福利",
  buttonType: BUTTON_TYPE.ICON_WITH_TIME,
  noticeType: NoticeType.LIVE_STEAM_ENTRANCE,
  isOpenFunc: () => !!SDKMgr.Ins.getPerformConfig<unknown>(PerformType.LiveSteam, false),
  clickFunc: () => openScreen("GameLiveSteamEntrance"),
});
