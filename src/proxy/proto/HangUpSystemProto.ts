import { message, uint32 } from "@/extension/socket/fields";

/** Where the player stands in the idle stages: the section and its round under way, and the highest section reached. */
export class ChallengeInfo_HangUpSystem_S2C extends message({ sectionId: uint32, round: uint32, record: uint32 }) {}
