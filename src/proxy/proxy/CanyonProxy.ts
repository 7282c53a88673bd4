import { proxy } from "../proxy";

export class CanyonProxy extends proxy("Canyon", {}) {}
