import type { Triple } from "@/config/table";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { auction } from "@/rules/activity/auction";
import { exchange } from "@/rules/activity/exchange";
import { FEAST, HERO_BOX, ORANGE_CHIP, RED_CHIP, SAUSAGE, TOY_COIN } from "../packs";
import { COIN, ONE_TICKET, some } from "../prizes";
import { running } from "../running";

const BIDDERS = [1001, 1003, 1004, 1006, 1008];
const SPIRIT = 1011;
const BIDS = [
  "这釉色，我出这个价！", "摆在我的狗窝里正合适。", "奶奶家也有一个，值得收藏。", "别跟我抢，我先闻到的！", "加一点，再加一点。", "瞧这花纹，一定是真品。",
];
const LAST = ["我等它，等了一千年……", "让我看看，它还记得我吗？", "时辰到了，该定价了。"];
const ADVICE = ["你的鼻子还灵吗？再看看底款！", "这么高？我的骨头都要掉了！", "我看它只能当饭盆。", "出手吧，再等就晚了！", "嘘，别把它吓碎了。"];
const goods = [some(1, HERO_BOX), some(1, TOY_COIN), some(1, FEAST), some(1, RED_CHIP), some(1, ORANGE_CHIP), some(1, SAUSAGE)];
const LIMITS = [2, 2, 5, 5, 10, 20];

export default [
  running(auction)({
    code: Act.FantasticAppreciate, entrance: 17, after: 24, days: 7, title: "奇珍鉴赏", banner: "这件古董，到底值多少", look: ["amphora", "teal"],
    help: "消耗1张庆典券，请各路藏家为古董出价。每一轮出价都会更高，但任何一轮都可能是最后一轮：藏家看走了眼，古董就会破碎贬值。见好就收，用得到的骨头币去节日使者那里换取奖励。",
    config: {
      t_const: { costs: ONE_TICKET, rewards: [[COIN[0], COIN[1], 1]] },
      t_npc_bid_talk: [...BIDDERS.map((npcCode) => ({ npcCode, text: BIDS })), { npcCode: SPIRIT, text: LAST, isFinalNpc: 1 }],
      t_npc_advice_talk: ADVICE.map((text1) => ({ text1 })),
    },
  }),
  running(exchange)({
    code: Act.FantasticExchangeShop, after: 24, days: 7, title: "节 日 使 者", banner: "骨头币换好礼", look: ["shopping-bags", "teal"],
    config: goods.map(({ reward, worth }, i) => [i + 1, [reward], [[3, COIN[1], Math.ceil(worth / COIN[2])] satisfies Triple], LIMITS[i]!, ""]),
  }),
];
