import * as BattleDefProto from "../proto/BattleDefProto";
import { proxy } from "../proxy";

export class BattleDefProxy extends proxy("BattleDef", BattleDefProto) {}
