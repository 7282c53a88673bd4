import { share } from "../hangup/stages";

const [GUILD, DEVOTE, DIAMOND] = [4001, 4, 1];

/** Numbers and JSON by name. */
const constants = {
  /** Characters. */
  GuildNameWordCoutLimit: 14,
  GuildNoticeWordCoutLimit: 60,
  /** Seconds without a guild after leaving one. */
  QuitGuildTimeLimit: 600,
  GuildCreateCosts: [[1, DIAMOND, 200]],
  GuildRenameCosts: [[1, DIAMOND, 200]],
  GuildDevoteRewards: share(GUILD, 2, { goods: [1, DEVOTE, 0.2] }),
  /** What each sign-in brings the guild. */
  GuildDevoteExp: 10,
  GuildSkillResetCosts: [[1, DIAMOND, 50]],
  /** Challenges of the boss a day, then some for diamonds, and some for advertisements with a pause of seconds. */
  GuildTranscriptTimes: 2,
  GuildTranscriptMaxBuyTimes: 5,
  GuildTranscriptAdvTimes: 2,
  GuildTranscriptAdvCD: 300,
  /** The activity that hands out red packets. */
  RedWrapActivityCode: 365,
  GuildWarEnrollMemberNum: 10,
  GuildWarEnrollFightCapNum: 500000,
  GuildWarEnrollActiveNum: 500,
  GuildWarWinRewards: [[1, DEVOTE, 300], [1, DIAMOND, 100]],
  GuildWarDrawRewards: [[1, DEVOTE, 200], [1, DIAMOND, 60]],
  GuildWarLoseRewards: [[1, DEVOTE, 100], [1, DIAMOND, 30]],
  /** By the number of routes broken. */
  GuildWarBreakRewards: [[[1, DEVOTE, 50]], [[1, DEVOTE, 100]], [[1, DEVOTE, 150]]],
};

export default Object.entries(constants).map(([name, value]) => ({
  name, valueType: Number(typeof value === "object"), constValue: JSON.stringify(value),
}));
