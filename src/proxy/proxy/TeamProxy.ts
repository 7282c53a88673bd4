import * as TeamProto from "../proto/TeamProto";
import { proxy } from "../proxy";

export class TeamProxy extends proxy("Team", TeamProto) {}
