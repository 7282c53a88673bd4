import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { ServerBossModule } from "../server_boss/ServerBossModule";
import type { BossModule } from "./BossModule";
import { TrialBossModule } from "./TrialBossModule";

/** The controller of one of the two bosses. */
export const bossOf = (feature: Feature): BossModule => (feature === Feature.TrialBoss ? TrialBossModule.Ins : ServerBossModule.Ins);
