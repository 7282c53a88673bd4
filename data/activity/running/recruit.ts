import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { recruit } from "@/rules/activity/recruit";
import { FEAST, ORANGE_CHIP, RED_CHIP, SAUSAGE } from "../packs";
import { COIN, HERO, odds, ONE_TICKET, some } from "../prizes";
import { running } from "../running";

const guests = [
  some(2, COIN), some(1, SAUSAGE), some(1, ORANGE_CHIP), some(1, RED_CHIP), some(1, FEAST),
  ...[41000301, 41000601, 41000901].map((hero) => some(1, HERO(hero))),
];

export default running(recruit)({
  code: Act.OverseasRecruit, entrance: 4, after: 24, days: 7, title: "海外招募", banner: "远渡重洋的伙伴正在靠岸", look: ["ferry", "blue"],
  help: "每次招募消耗1张庆典券，有机会遇见远道而来的狗将，也可能收到他们带来的礼物。",
  config: { t_const: { cost: ONE_TICKET, max_times: 100 }, t_pool: odds(guests) },
});
