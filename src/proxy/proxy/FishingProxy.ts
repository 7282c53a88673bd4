import { proxy } from "../proxy";

export class FishingProxy extends proxy("Fishing", {}) {}
