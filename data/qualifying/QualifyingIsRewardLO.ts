import { LIKE } from "./ladder";

export default [{ id: 1, rewards: LIKE }];
