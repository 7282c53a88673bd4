import { proxy } from "../proxy";

export class ArenaProxy extends proxy("Arena", {}) {}
