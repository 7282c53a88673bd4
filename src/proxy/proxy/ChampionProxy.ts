import { proxy } from "../proxy";

export class ChampionProxy extends proxy("Champion", {}) {}
