import { HIGH, LOW, RED } from "./pools";

const [TICKET, FINE_TICKET] = [30000101, 30000102];
const kinds = [
  { type: 1, name: "招募", item: [3, TICKET], money: undefined, pools: [LOW, LOW] },
  { type: 2, name: "高级招募", item: [3, FINE_TICKET], money: [1, 1, 100], pools: [HIGH, RED] },
  { type: 3, name: "种族招募", item: [3, FINE_TICKET], money: [1, 1, 100], pools: [HIGH, RED] },
  { type: 4, name: "友情招募", item: [1, 11], money: undefined, pools: [LOW, LOW] },
];

export default kinds.flatMap(({ type, name, item, money, pools: [oridinaryPoolCode, tenPoolCode] }) =>
  [1, 10].map((times) => ({
    code: type * 100 + times,
    type,
    times,
    name: name + (times > 1 ? "十次" : ""),
    itemCosts: [[...item, times]],
    moneyCosts: money && [[money[0], money[1], money[2]! * times]],
    oridinaryPoolCode,
    tenPoolCode,
  })),
);
