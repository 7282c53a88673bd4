import { proxy } from "../proxy";

export class WchessProxy extends proxy("Wchess", {}) {}
