import { proxy } from "../proxy";

export class TouchGoldHandProxy extends proxy("TouchGoldHand", {}) {}
