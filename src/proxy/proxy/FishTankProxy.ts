import { proxy } from "../proxy";

export class FishTankProxy extends proxy("FishTank", {}) {}
