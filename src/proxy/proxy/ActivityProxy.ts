import { proxy } from "../proxy";

export class ActivityProxy extends proxy("Activity", {}) {}
