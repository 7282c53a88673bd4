import { proxy } from "../proxy";

export class RankingProxy extends proxy("Ranking", {}) {}
