import { proxy } from "../proxy";

export class HangUpSubscriberProxy extends proxy("HangUpSubscriber", {}) {}
