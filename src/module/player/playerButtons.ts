import { AgentConfig } from "@/core/agent/AgentConfig";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { CLIENT_TYPE } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { openPage } from "@/core/utils/openPage";
import { i18n } from "@/extension/language/i18n";
import { openScreen } from "../common/openScreen";
import { BTN_ID, BUTTON_TYPE, mainButton } from "../main/MainBtnConfig";
import { NoticeType } from "../notice/NoticeType";
import { PlayerModule } from "./PlayerModule";

const CLIENT_NAMES: Record<number, string | undefined> = {
  [CLIENT_TYPE.H5]: "h5",
  [CLIENT_TYPE.Native]: "app",
  [CLIENT_TYPE.Android]: "app",
  [CLIENT_TYPE.iOS]: "app",
  [CLIENT_TYPE.Xyx]: "wx_minigame",
};

mainButton(BTN_ID.Questionnaire, {
  icon: "hangup/new_ui/questionnaire_icon",
  label: "问卷调查",
  buttonType: BUTTON_TYPE.ICON_WITH_TIME,
  noticeType: NoticeType.Questionnaire,
  isOpenFunc: () => PlayerModule.Ins.hasQuestionnaire && !!AgentConfig.Ins.agent?.pages?.questionnaire,
  clickFunc() {
    const site = AgentConfig.Ins.agent?.pages?.questionnaire;
    const questionnaireId = PlayerModule.Ins.questionnaireIds.get(0);
    if (!site || !questionnaireId) return PopMgr.Ins.show(i18n("暂无问卷"));
    openPage(`${site}/questionnaire/#/questionnaire?${questionnaireParams(questionnaireId)}`);
  },
});

function questionnaireParams(questionnaireId: number): string {
  const { playerInfo, playerVip, questionnaireGameParam, questionnaireMainPlatformParam } = PlayerModule.Ins;
  const { loginExtData, selectServer } = AgentMgr.Ins;
  const params = {
    from: CLIENT_NAMES[AgentConfig.Ins.clientType] ?? "",
    game: questionnaireGameParam,
    mainPlatform: questionnaireMainPlatformParam,
    platform: `${loginExtData.platformId ?? 0}_${loginExtData.gameId ?? 0}`,
    server: `S${selectServer?.area ?? ""}`,
    questionnaireId,
    payMoney: playerVip?.rechargeInfo?.totalMoney ?? 0,
    device: loginExtData.device ?? "",
    accountName: loginExtData.suid ?? "",
    roleId: playerInfo?.playerId ?? 0,
    roleName: playerInfo?.name ?? "",
    level: playerInfo?.level ?? 0,
    vipLevel: playerVip?.vipLevel ?? 0,
    power: playerInfo?.fightCap ?? 0,
    version: "1.0",
    language: loginExtData.language ?? "",
  };
  return Object.entries(params).map(([key, value]) => `${key}=${encodeURIComponent(value)}`).join("&");
}

mainButton(BTN_ID.VerUpdateEnter, {
  icon: "hangup/new_ui/common_icon_yxgx",
  label: "版本更新",
  buttonType: BUTTON_TYPE.ICON_WITH_TIME,
  noticeType: NoticeType.VerUpgrade,
  isOpenFunc() {
    const { verUpgradeInfoVersion } = PlayerModule.Ins;
    return verUpgradeInfoVersion > 0 && Number(AgentConfig.Ins.numR) <= verUpgradeInfoVersion;
  },
  clickFunc: () => openScreen("VerUpgradeDescView"),
});
