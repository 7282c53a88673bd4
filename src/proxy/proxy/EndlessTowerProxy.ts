import { proxy } from "../proxy";

export class EndlessTowerProxy extends proxy("EndlessTower", {}) {}
