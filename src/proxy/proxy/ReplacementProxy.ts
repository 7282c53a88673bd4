import { proxy } from "../proxy";

export class ReplacementProxy extends proxy("Replacement", {}) {}
