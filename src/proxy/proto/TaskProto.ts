/** What advances a task. */
export enum TaskSubType_Task_Enum {
  ArenaChallengeRank = 204,
  TeamArenaChallengeRank = 206,
  HangUpSectionRank = 299,
}
