import { proxy } from "../proxy";

export class QualifyingProxy extends proxy("Qualifying", {}) {}
