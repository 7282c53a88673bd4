import { proxy } from "../proxy";

export class SeasonArenaProxy extends proxy("SeasonArena", {}) {}
