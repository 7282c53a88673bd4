import * as ReplacementProto from "../proto/ReplacementProto";
import { proxy } from "../proxy";

export class ReplacementProxy extends proxy("Replacement", ReplacementProto) {}
