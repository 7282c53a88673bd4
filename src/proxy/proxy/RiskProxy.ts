import * as RiskProto from "../proto/RiskProto";
import { proxy } from "../proxy";

export class RiskProxy extends proxy("Risk", RiskProto) {}
