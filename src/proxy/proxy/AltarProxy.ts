import { dormant } from "../proto/dormant";
import { proxy } from "../proxy";

export class AltarProxy extends proxy("Altar", dormant("Altar")) {}
