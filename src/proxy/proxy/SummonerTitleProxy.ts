import { proxy } from "../proxy";

export class SummonerTitleProxy extends proxy("SummonerTitle", {}) {}
