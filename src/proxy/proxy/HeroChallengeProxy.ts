import { proxy } from "../proxy";

export class HeroChallengeProxy extends proxy("HeroChallenge", {}) {}
