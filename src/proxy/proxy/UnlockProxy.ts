import * as UnlockProto from "../proto/UnlockProto";
import { proxy } from "../proxy";

export class UnlockProxy extends proxy("Unlock", UnlockProto) {}
