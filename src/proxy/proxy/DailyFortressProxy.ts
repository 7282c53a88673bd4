import { proxy } from "../proxy";

export class DailyFortressProxy extends proxy("DailyFortress", {}) {}
