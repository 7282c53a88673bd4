import * as SeasonArenaProto from "../proto/SeasonArenaProto";
import { proxy } from "../proxy";

export class SeasonArenaProxy extends proxy("SeasonArena", SeasonArenaProto) {}
