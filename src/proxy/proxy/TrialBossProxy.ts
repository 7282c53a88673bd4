import { proxy } from "../proxy";

export class TrialBossProxy extends proxy("TrialBoss", {}) {}
