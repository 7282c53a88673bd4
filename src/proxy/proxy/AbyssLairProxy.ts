import { proxy } from "../proxy";

export class AbyssLairProxy extends proxy("AbyssLair", {}) {}
