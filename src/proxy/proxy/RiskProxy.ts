import { proxy } from "../proxy";

export class RiskProxy extends proxy("Risk", {}) {}
