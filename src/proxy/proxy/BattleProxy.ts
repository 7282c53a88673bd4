import { BattleProto } from "../proto/BattleProto";
import { proxy } from "../proxy";

export class BattleProxy extends proxy("Battle", BattleProto) {}
