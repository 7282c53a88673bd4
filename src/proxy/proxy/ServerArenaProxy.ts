import { proxy } from "../proxy";

export class ServerArenaProxy extends proxy("ServerArena", {}) {}
