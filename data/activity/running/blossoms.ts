import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { favours } from "@/rules/activity/favours";
import { flowers } from "@/rules/activity/flowers";
import { signIn } from "@/rules/activity/signIn";
import { DIAMOND, PLAIN_TICKET, SAUSAGE, SEED } from "../packs";
import { type Prize, some } from "../prizes";
import { running } from "../running";

const WEEK = 7;
const fair = { entrance: 14, after: 24, days: WEEK } as const;

const [BOUQUET, CHOCOLATE, TEDDY] = [50035501, 50035502, 50035503];

const SIDE = 5;
/** Rows, columns and diagonals. */
const LINES = [...Array<Prize>(2 * SIDE).fill(some(4, DIAMOND)), some(1, SAUSAGE), some(1, SAUSAGE)];
/** With the lines a seed brings on average what it's worth. */
const FINDS = [some(1, DIAMOND), some(3, DIAMOND), some(1, DIAMOND), some(1, PLAIN_TICKET)];

export default [
  running(flowers)({
    ...fair, code: Act.IWD_DogSendFlowers, boards: [RankType.RankingTypeDogSendFlowers], title: "萌犬送花", banner: "种满一行，狗将就来领奖", look: ["tulip", "pink"],
    help: "每颗花种会让一格开花。一行、一列或一条斜线全部开花后，线上的狗将会跑向另一端的奖励。全部开花后，可以换新一片花圃。",
    config({ free }) {
      const ofStrokes = free(0.6, 5);
      return [
        SIDE, FINDS.map(({ reward }) => reward), LINES.map(({ reward }) => [reward]),
        [10, 25, 50, 75, 100].map((strokes) => [strokes, ofStrokes]), null, null, [some(1, SEED).reward], [some(10, SEED).reward],
      ];
    },
  }),
  running(favours)({
    ...fair, code: Act.IWD_IntimacyGift, title: "心动礼物", banner: "送对礼物，收获谢礼", look: ["heart-with-ribbon", "red"],
    config({ free }) {
      const rewards = free(1, 5);
      return [41000301, 41000601, 41000901].map((hero) => [
        hero,
        [[[3, BOUQUET, 1], 10], [[3, CHOCOLATE, 1], 30], [[3, TEDDY, 1], 100]],
        [30, 80, 150, 240, 360].map((intimacy) => [rewards, intimacy]),
      ]);
    },
  }),
  running(signIn)({
    ...fair, code: Act.LanternDailyLogin, title: "花会登录", banner: "每天来逛逛，带走送人的礼物", look: ["bouquet", "green"],
    config({ free }) {
      const [bouquets, chocolate, teddy] = [free(1.4, 5, [3, BOUQUET, 8]), free(0.6, 1, [3, CHOCOLATE, 24]), free(1, 1, [3, TEDDY, 80])];
      return [bouquets, bouquets, chocolate, bouquets, bouquets, bouquets, teddy].flat();
    },
  }),
];
