import * as QualifyingProto from "../proto/QualifyingProto";
import { proxy } from "../proxy";

export class QualifyingProxy extends proxy("Qualifying", QualifyingProto) {}
