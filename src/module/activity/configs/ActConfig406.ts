import { recordPorts } from "@/core/nodeRecord/recordEvents";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { whenHome } from "../../common/homecoming";
import { claimInstall } from "../../common/links";
import { ActivityModule, ActivityModuleEventType as Event } from "../ActivityModule";

/** The offer to install the client. */
export class ActConfig406 {
  /** First and last idle section of the offer. */
  static readonly KRH5GuideInstallControl = [16, 500] as const;
  /** Row id of its reward. */
  static readonly RewardId = 1;
}

recordPorts.offerInstall.fill((section) => {
  const [firstSection] = ActConfig406.KRH5GuideInstallControl;
  if (section !== firstSection || !ActivityModule.Ins.isOpen(Act.GameCommunityTask2)) return;
  whenHome("ActView406", () => ActivityModule.Ins.openViewByCode(Act.GameCommunityTask2));
});

claimInstall.fill(() => {
  const { Ins } = ActivityModule;
  const code = Act.GameCommunityTask2;
  const claim = (): void => {
    Ins.doCommonOperation({ code, jsonArgs: JSON.stringify({ id: ActConfig406.RewardId }) });
  };
  if (SocketMgr.Ins.loginCount > 0) return claim();
  // Installed on the login screen: claims once the activity's data has arrived.
  const onDataUpdate = (_event: number, [updatedCode]: EventArgs): void => {
    if (updatedCode !== code) return;
    Ins.removeListener(Event.DATA_UPDATE, onDataUpdate);
    claim();
  };
  Ins.addListener(Event.DATA_UPDATE, onDataUpdate);
});
