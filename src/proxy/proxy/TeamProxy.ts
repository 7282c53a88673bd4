import { proxy } from "../proxy";

export class TeamProxy extends proxy("Team", {}) {}
