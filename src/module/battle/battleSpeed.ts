import { AgentConfig } from "@/core/agent/AgentConfig";
import { State } from "@/extension/basecore/state";

/** Speed of idle battles in developers' builds; 0 keeps the torch's speed. */
export const GMBattleSpeed = new State(() => 0);

export const battleSpeed = (): number => (AgentConfig.Ins.isInternalEnvironment() ? GMBattleSpeed.value : 0);
