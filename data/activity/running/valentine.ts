import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { valentine } from "@/rules/activity/valentine";
import { FAIR_TICKET } from "../packs";
import { running } from "../running";
import { BONE_COIN } from "./exchange";

const [ITEM, TICKET] = FAIR_TICKET;

export default running(valentine)({
  code: Act.ValentineSendFlowers, entrance: 19, after: 24, days: 7, title: "情人节送花", banner: "送出一束花，收获一份心意", look: ["rose", "red"],
  help: "每张庆典券可以送出一束花，并收到骨头币作为回礼。\n活动结束后，按送出的花束排名发放奖励。",
  boards: [RankType.RankingTypeValentineSendFlowers], config: [[[ITEM, TICKET, 1]], [[3, BONE_COIN, 3]]],
});
