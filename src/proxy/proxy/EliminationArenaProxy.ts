import { proxy } from "../proxy";

export class EliminationArenaProxy extends proxy("EliminationArena", {}) {}
