import * as HangUpSystemProto from "../proto/HangUpSystemProto";
import { proxy } from "../proxy";

export class HangUpSystemProxy extends proxy("HangUpSystem", HangUpSystemProto) {}
