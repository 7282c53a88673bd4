import { share } from "../hangup/stages";

const [ARENA, CROSS] = [1903, 13000];
const COIN = [1, 3, 1] as const;
/** For the arena's pass. */
const PLAYED = [2, 11, 12] as const;

const won = (feature: number) => share(feature, 1.5, { times: 5, goods: [...COIN] });

export default [
  { code: ARENA, successRewards: [...won(ARENA), PLAYED], failRewards: [COIN, PLAYED] },
  { code: CROSS, successRewards: won(CROSS), failRewards: [COIN] },
];
