import { QualifyingProxy } from "@/proxy/proxy/QualifyingProxy";
import { command, numberOr } from "../gm/command";
import { order } from "../gm/orders";
import { QualifyingModule } from "./QualifyingModule";

const askInfo = (): void => void QualifyingProxy.Ins.GetClientInfoRequest();

command("addQualifyingChallengeTimes", { times: numberOr(1) }, ({ times }) => order("addQualifyingBattleTimes", { times }, askInfo));
command("setQualifyingLevel", { level: numberOr(1) }, ({ level }) => order("changeQualifyingLevel", { level }, askInfo));
command("showQualifyingEntrance", {}, () => (QualifyingModule.Ins.tempShowEntrance = true));
