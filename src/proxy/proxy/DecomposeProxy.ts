import { proxy } from "../proxy";

export class DecomposeProxy extends proxy("Decompose", {}) {}
