import { AgentConfig } from "@/core/agent/AgentConfig";
import { sessionQuery } from "@/core/agent/sessionQuery";
import { CLIENT_TYPE, CMD_RESULT, PerformType } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { isInstalledByPlatform, storeLink } from "@/core/utils/installer";
import { openPage } from "@/core/utils/openPage";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { port } from "@/extension/basecore/port";
import { i18n } from "@/extension/language/i18n";

/** Older clients of the GAT region use another forum. */
const NEW_FORUM_VERSION = 17626;

/** Opens the region's forum, whose address is in the launch record. The query identifies the player. */
export function openForum(): void {
  const { agent, numC, clientType } = AgentConfig.Ins;
  const { forum, oldForum } = agent?.pages ?? {};
  const { area } = ZoneUtils.Ins;
  if (oldForum && area === ZoneType.GAT && Number(numC) < NEW_FORUM_VERSION) {
    const { android, other } = agent?.forumIds ?? {};
    return openPage(oldForum, "sdk", { client_id: clientType === CLIENT_TYPE.Android ? android : other });
  }
  openPage(forum && forum + sessionQuery() + (area === ZoneType.EN ? "&monitor_id=us_kemb_forum" : ""), "sdk");
}

export const offersInstall = (): boolean =>
  AgentConfig.Ins.clientType === CLIENT_TYPE.H5 && !!SDKMgr.Ins.getPerformConfig(PerformType.H5GuideInstall, 0);

/** Claims the reward for an installation. */
export const claimInstall = port((): void => {});

/** What the platform says of an installation, and whether it earns the reward. Devices that can't install it earn it, too. */
const OUTCOMES: Readonly<Record<number, { text: string; isRewarded: boolean }>> = {
  [-1]: { text: "打开引导失败", isRewarded: false },
  0: { text: "安装成功", isRewarded: true },
  1: { text: "取消安装", isRewarded: false },
  2: { text: "已安装过", isRewarded: true },
  3: { text: "不支持安装", isRewarded: true },
};

/** Puts the game on the device's home screen. */
export function installToDevice(): void {
  if (!offersInstall()) return;
  SDKMgr.Ins.sdk.cmd({ type: "Install" }, ({ state }) => {
    const outcome = OUTCOMES[Number(state)];
    if (!outcome) return;
    PopMgr.Ins.show(i18n(outcome.text));
    if (outcome.isRewarded) claimInstall();
  });
}

/** Installs the client: on Windows by the platform, elsewhere from the region's store. */
export function installClient(): void {
  if (!offersInstall()) return;
  const { sdk } = SDKMgr.Ins;
  if (!isInstalledByPlatform()) return void sdk.openURL(storeLink());
  sdk.cmd({ type: "InstallExe" }, ({ result }) => {
    if (result === CMD_RESULT.Success) claimInstall();
    else PopMgr.Ins.show(i18n("安装失败"));
  });
}
