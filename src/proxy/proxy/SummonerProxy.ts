import { proxy } from "../proxy";

export class SummonerProxy extends proxy("Summoner", {}) {}
