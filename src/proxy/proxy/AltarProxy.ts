import { proxy } from "../proxy";

export class AltarProxy extends proxy("Altar", {}) {}
