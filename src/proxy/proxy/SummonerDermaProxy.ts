import { proxy } from "../proxy";

export class SummonerDermaProxy extends proxy("SummonerDerma", {}) {}
