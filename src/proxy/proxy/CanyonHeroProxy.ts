import { proxy } from "../proxy";

export class CanyonHeroProxy extends proxy("CanyonHero", {}) {}
