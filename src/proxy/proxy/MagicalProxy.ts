import { proxy } from "../proxy";

export class MagicalProxy extends proxy("Magical", {}) {}
