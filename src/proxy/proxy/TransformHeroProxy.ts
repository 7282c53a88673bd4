import { proxy } from "../proxy";

export class TransformHeroProxy extends proxy("TransformHero", {}) {}
