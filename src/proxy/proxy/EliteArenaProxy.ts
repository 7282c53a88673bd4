import { proxy } from "../proxy";

export class EliteArenaProxy extends proxy("EliteArena", {}) {}
