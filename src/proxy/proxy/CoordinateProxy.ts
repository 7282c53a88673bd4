import * as CoordinateProto from "../proto/CoordinateProto";
import { proxy } from "../proxy";

export class CoordinateProxy extends proxy("Coordinate", CoordinateProto) {}
