import { proxy } from "../proxy";

export class CoordinateProxy extends proxy("Coordinate", {}) {}
