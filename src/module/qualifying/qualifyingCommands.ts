import { QualifyingProxy } from "@/proxy/proxy/QualifyingProxy";
import { command, numberOr } from "../gm/command";
import { order } from "../gm/orders";
import { QualifyingModule } from "./QualifyingModule";

const requestInfo = (): void => void QualifyingProxy.Ins.GetClientInfoRequest();

command("addQualifyingChallengeTimes", { times: numberOr(1) }, ({ times }) => order("addQualifyingBattleTimes", { times }, requestInfo));
command("setQualifyingLevel", { level: numberOr(1) }, ({ level }) => order("changeQualifyingLevel", { level }, requestInfo));
command("showQualifyingEntrance", {}, () => {
  QualifyingModule.Ins.tempShowEntrance = true;
});
