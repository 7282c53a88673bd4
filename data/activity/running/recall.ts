import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { recall, type SentBand } from "@/rules/activity/recall";
import { DIAMOND, FAIR_TICKET, FEAST, SAUSAGE } from "../packs";
import { running } from "../running";

/** In diamonds for yuan, of which one buys ten. */
export const RECALL_BANDS: readonly SentBand[] = [[1, 500, 100], [500, 2000, 150], [2000, 1e9, 200]];

export default running(recall)({
  code: Act.NewServerRecall, days: 7, isWelcome: true, title: "新服集结", banner: "老朋友，新草原", look: ["luggage", "teal"],
  config: {
    t_condition: [
      {
        text: ["好久不见，狗将们都在等你！", "新服刚刚开放，", "过去的充值变成钻石回礼！", "原来的角色一直都在，随时可以回来"],
        text2: ["选一个还没有角色的新服", "到那里再领一次回归福利", "钻石回礼随回归签到每天到账"],
        icon: [DIAMOND, SAUSAGE, FEAST, FAIR_TICKET].map(([type, code]) => [type, code] as const),
        ratio: RECALL_BANDS,
      },
    ],
  },
});
