import { dormant } from "../proto/dormant";
import { proxy } from "../proxy";

export class SmithyProxy extends proxy("Smithy", dormant("Smithy")) {}
