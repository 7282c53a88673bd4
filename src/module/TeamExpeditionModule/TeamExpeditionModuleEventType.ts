export enum TeamExpeditionModuleEventType {
  /** The player has founded a team. */
  CreateTeam = 0,
  UdpateTeamInfo = 1,
  /** Teams that can be joined. */
  GetTeamHallList = 2,
  /** Who would like to join the player's team. */
  RefreshApplyList = 3,
  /** The teams that invite the player. */
  UnTeamInviteList = 4,
  /** The player's own applications. */
  UdpateUnTeamApplyList = 5,
  UpdateFriendList = 6,
  UpdateGuildList = 7,
  /** Applications have run out. */
  UpdateTeamHelpRed = 8,
  BATTLE_START = 9,
  BATTLE_END = 10,
}
