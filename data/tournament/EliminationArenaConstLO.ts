import { share } from "../hangup/stages";

const TOURNAMENT = 15005;
const SOUL = [1, 12, 0.1] as const;
const A_SEASON = 1 / 28;
/** Given a day; of the packets that a season's winners bring, and of the chips that nobody has to lose. */
const [LIKES, PACKETS, CHIPS] = [3, 31, 600];

const [packet] = share(TOURNAMENT, 0.6, { times: PACKETS * A_SEASON, goods: SOUL });
const [type, code, num] = packet!;

export default [
  {
    WinScore: 3, LoseScore: 1, GroupFightIntervalSec: 7200,
    LikeRewards: share(TOURNAMENT, 0.4, { times: LIKES, goods: SOUL }),
    ExchangeRatio: share(TOURNAMENT, 0.6, { times: CHIPS * A_SEASON, goods: SOUL })[0],
    // One of these, by its weight.
    RedEnvelope: [[[[[type, code, num / 2]], 5], [[[type, code, num]], 3], [[[type, code, 2 * num]], 2]]],
  },
];
