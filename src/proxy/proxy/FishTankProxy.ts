import * as FishTankProto from "../proto/FishTankProto";
import { proxy } from "../proxy";

export class FishTankProxy extends proxy("FishTank", FishTankProto) {}
