import { proxy } from "../proxy";

export class SmithyProxy extends proxy("Smithy", {}) {}
