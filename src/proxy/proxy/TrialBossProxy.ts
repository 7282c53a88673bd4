import { TrialBossModule } from "@/module/trial_boss/TrialBossModule";
import * as TrialBossProto from "../proto/TrialBossProto";
import { proxy } from "../proxy";

export class TrialBossProxy extends proxy("TrialBoss", TrialBossProto, {
  GetTrialBossInfoRResponse({ player }) {
    TrialBossModule.Ins.updateInfo(player);
  },

  ChallengeRResponse({ player }) {
    TrialBossModule.Ins.onChallenged(player);
  },

  ReceiveMaxHurtRewardRResponse: ({ player }) => TrialBossModule.Ins.updateByReply(player),
}) {}
