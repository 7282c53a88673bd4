import { BagProto } from "../proto/BagProto";
import { proxy } from "../proxy";

export class BagProxy extends proxy("Bag", BagProto) {}
