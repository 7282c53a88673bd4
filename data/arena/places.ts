type Triple = [type: number, code: number, num: number];

/** From place to place, and times what the last ones get. */
const BRACKETS = [[1, 1, 5], [2, 2, 4], [3, 3, 3], [4, 10, 2], [11, 9999, 1]] as const;

/** The frame and the title of champions. */
export const CHAMPION: Triple[] = [[16, 8, 1], [12, 8, 1]];

/** Places of a leaderboard, which a letter pays. */
export const places = (type: number, mailtype: number, least: Triple[], ofAll: Triple[] = [], ofFirst: Triple[] = []) =>
  BRACKETS.map(([rankUpper, rankLower, times], i) => ({
    id: 1000 * type + i + 1, type, rankUpper, rankLower, mailtype,
    rewards: [...least.map(([kind, code, num]): Triple => [kind, code, num * times]), ...ofAll, ...(i ? [] : ofFirst)],
  }));
