import { boardOfKey, cardFlip, CARDS, keyOf, Operation, turnedCards } from "@/rules/activity/cardFlip";
import { operations } from "../activity/operations";
import { randomOf } from "../chance";
import { ErrorCode, refuse } from "../errors";
import { settle } from "../settle";

export default operations(cardFlip)({
  ranked: { figure: ({ score }) => score, residentPace: 8 },
  operate({ config, data, player }, { actionType, id, num }) {
    const board = Number(id) - 1;
    const deck = config[board] ?? refuse(ErrorCode.BadRequest);
    const turned = turnedCards(config, data, board);
    if (actionType === Operation.Deal) {
      if (!turned.some(({ card }) => card?.isTop)) refuse(ErrorCode.NotReached);
      data.recordList = data.recordList.filter(([key]) => boardOfKey(key) !== board);
      return {};
    }
    const keys = Array.from({ length: CARDS }, (_, i) => keyOf(board, i + 1));
    const isFaceDown = keys.includes(num as number) && !turned.some(({ key }) => key === num);
    if (actionType !== Operation.Turn || !isFaceDown) return refuse(ErrorCode.BadRequest);
    const turnedFaces = turned.map(({ card }) => card);
    const { code, rewards, score } = randomOf(deck.cards.filter((card) => !turnedFaces.includes(card)));
    const settled = settle(player, deck.cost, rewards);
    data.recordList.push([num as number, code]);
    data.score += score;
    return settled;
  },
});
