import { PerformType } from "@/core/constant/ClientEnum";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { ActivityModule } from "../activity/ActivityModule";
import { openScreen } from "../common/openScreen";
import { BTN_ID, BUTTON_TYPE, mainButton } from "../main/MainBtnConfig";
import { NoticeType } from "../notice/NoticeType";

const isOn = (type: PerformType): boolean =>
  !!SDKMgr.Ins.getPerformConfig<unknown>(type, false) && ActivityModule.Ins.isOpen(Act.GameCommunityTask);

mainButton(BTN_ID.CommunityWelfare, {
  icon: "hangup/new_ui/common_icon_cjfd",
  iconScale: 0.8,
  label: "社区福利",
  buttonType: BUTTON_TYPE.ICON,
  noticeType: NoticeType.COMMUNITY_WELFARE_ENTRANCE,
  unlockModule: Feature.Mail,
  isOpenFunc: () => isOn(PerformType.CommunityWelfareEntrance),
  clickFunc: () => openScreen("CommunityWelfareEntrance"),
});

mainButton(BTN_ID.LiveSteam, {
  icon: "hangup/ui/sq_icon_zhibo",
  label: "直播福利",
  buttonType: BUTTON_TYPE.ICON_WITH_TIME,
  noticeType: NoticeType.LIVE_STEAM_ENTRANCE,
  isOpenFunc: () => isOn(PerformType.LiveSteam),
  clickFunc: () => openScreen("GameLiveSteamEntrance"),
});
