import * as AbyssLairProto from "../proto/AbyssLairProto";
import { proxy } from "../proxy";

export class AbyssLairProxy extends proxy("AbyssLair", AbyssLairProto) {}
