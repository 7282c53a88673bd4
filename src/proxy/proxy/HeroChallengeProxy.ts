import * as HeroChallengeProto from "../proto/HeroChallengeProto";
import { proxy } from "../proxy";

export class HeroChallengeProxy extends proxy("HeroChallenge", HeroChallengeProto) {}
