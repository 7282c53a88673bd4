import { proxy } from "../proxy";

export class GashaponProxy extends proxy("Gashapon", {}) {}
