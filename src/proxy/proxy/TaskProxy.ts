import { proxy } from "../proxy";

export class TaskProxy extends proxy("Task", {}) {}
