import { proxy } from "../proxy";

export class ServerBossProxy extends proxy("ServerBoss", {}) {}
