import { proxy } from "../proxy";

export class NihilityProxy extends proxy("Nihility", {}) {}
