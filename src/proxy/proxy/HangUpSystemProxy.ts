import { proxy } from "../proxy";

export class HangUpSystemProxy extends proxy("HangUpSystem", {}) {}
