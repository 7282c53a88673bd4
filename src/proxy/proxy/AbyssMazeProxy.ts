import { proxy } from "../proxy";

export class AbyssMazeProxy extends proxy("AbyssMaze", {}) {}
