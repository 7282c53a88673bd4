import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { cardFlip, type SentDeck } from "@/rules/activity/cardFlip";
import { DIAMOND, ORANGE_CHIP, SAUSAGE } from "../packs";
import { COIN, ONE_TICKET, type Prize, some } from "../prizes";
import { running } from "../running";

/** Nine cards, the last of which is the top prize. Who stops there has paid what they have won, on average. */
const deck = (cost: SentDeck[1], ...cards: readonly Prize[]): SentDeck =>
  [[cards.map(({ reward, worth }, i) => [i + 1, [reward], Math.max(Math.round(worth), 1), null, i === cards.length - 1])], cost];

export default running(cardFlip)({
  code: Act.FlopGame, entrance: 13, after: 24, days: 7, boards: [RankType.RankingTypeFlopGame], title: "翻牌乐", banner: "九张花牌，哪一张藏着大奖", look: ["flower-playing-cards", "pink"],
  help: "每翻开一张牌消耗1个翻牌道具，获得牌面上的奖励和积分。翻出最高级奖励后，可以重新发牌。积分越高，排行榜上的名次越好。",
  config: [
    // This deck is shown second.
    deck([some(2, COIN).reward], ...[1, 1, 1, 1, 1, 1, 2, 2].map((num) => some(num, DIAMOND)), some(1, SAUSAGE)),
    deck(ONE_TICKET, ...[1, 1, 1, 2, 2, 2].map((num) => some(num, DIAMOND)), some(1, COIN), some(2, COIN), some(1, ORANGE_CHIP)),
  ],
});
