import { FOUGHT } from "./ladder";

export default [1, 3, 5].map((count, i) => ({ id: i + 1, count, rewards: FOUGHT }));
