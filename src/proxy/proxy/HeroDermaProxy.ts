import { proxy } from "../proxy";

export class HeroDermaProxy extends proxy("HeroDerma", {}) {}
