import { proxy } from "../proxy";

export class TeamExpeditionProxy extends proxy("TeamExpedition", {}) {}
