import * as GameDefProto from "../proto/GameDefProto";
import { proxy } from "../proxy";

export class GameDefProxy extends proxy("GameDef", GameDefProto) {}
