import { proxy } from "../proxy";

export class MiniGameProxy extends proxy("MiniGame", {}) {}
