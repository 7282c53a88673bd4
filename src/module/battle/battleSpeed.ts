import { AgentConfig } from "@/core/agent/AgentConfig";
import { State } from "@/extension/basecore/state";

/** The pace of idle battles in developers' builds, in place of the torch's; 0 for that. */
export const GMBattleSpeed = new State(() => 0);

export const battleSpeed = (): number => (AgentConfig.Ins.isInternalEnvironment() ? GMBattleSpeed.value : 0);
