import { proxy } from "../proxy";

export class VehicleProxy extends proxy("Vehicle", {}) {}
