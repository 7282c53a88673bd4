import { proxy } from "../proxy";

export class ToyMakerProxy extends proxy("ToyMaker", {}) {}
