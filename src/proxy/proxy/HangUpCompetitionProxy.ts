import { proxy } from "../proxy";

export class HangUpCompetitionProxy extends proxy("HangUpCompetition", {}) {}
