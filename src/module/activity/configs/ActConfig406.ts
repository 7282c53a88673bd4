import { recordPorts } from "@/core/nodeRecord/recordEvents";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { whenHome } from "../../common/homecoming";
import { ActivityModule } from "../ActivityModule";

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
