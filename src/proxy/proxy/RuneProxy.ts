import { proxy } from "../proxy";

export class RuneProxy extends proxy("Rune", {}) {}
