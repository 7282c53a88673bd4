import { proxy } from "../proxy";

export class AbyssMazeHeroProxy extends proxy("AbyssMazeHero", {}) {}
