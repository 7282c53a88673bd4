import * as EliteArenaProto from "../proto/EliteArenaProto";
import { proxy } from "../proxy";

export class EliteArenaProxy extends proxy("EliteArena", EliteArenaProto) {}
