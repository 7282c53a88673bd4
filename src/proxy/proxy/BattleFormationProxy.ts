import { proxy } from "../proxy";

export class BattleFormationProxy extends proxy("BattleFormation", {}) {}
