import { PlayerInfoProto } from "../proto/PlayerInfoProto";
import { proxy } from "../proxy";

export class PlayerInfoProxy extends proxy("PlayerInfo", PlayerInfoProto) {}
