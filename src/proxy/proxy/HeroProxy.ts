import { proxy } from "../proxy";

export class HeroProxy extends proxy("Hero", {}) {}
