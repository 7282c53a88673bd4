import { proxy } from "../proxy";

export class ModuleTeamProxy extends proxy("ModuleTeam", {}) {}
