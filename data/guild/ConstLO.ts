import { constantRows } from "../core/constants";
import { share } from "../hangup/stages";

const [GUILD, GUILD_WAR] = [4001, 4015];
const [DIAMOND, DEVOTE, SOUL] = [1, 4, 12];

const WARS = 4;
const won = [share(GUILD_WAR, 1.4, { times: WARS, goods: [1, DEVOTE, 0.2] }), share(GUILD_WAR, 1.2, { times: WARS, goods: [1, SOUL, 0.1] })].flat();
const ofWar = (part: number) => won.map(([type, code, num]) => [type, code, Math.round(num * part)]);
const [[, , broken]] = share(GUILD_WAR, 0.4, { times: WARS, goods: [1, DEVOTE, 0.2] }) as [[number, number, number]];

export default constantRows({
  /** Characters. */
  GuildNameWordCoutLimit: 16,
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
  /** What the war asks of a guild: members, power, and sign-ins in a week. */
  GuildWarEnrollMemberNum: 5,
  GuildWarEnrollFightCapNum: 50000,
  GuildWarEnrollActiveNum: 1,
  /** So many wars of a day pay. */
  GuildWarPaidNum: WARS,
  GuildWarWinRewards: ofWar(1),
  GuildWarDrawRewards: ofWar(0.7),
  GuildWarLoseRewards: ofWar(0.4),
  /** By the number of routes broken. */
  GuildWarBreakRewards: [1, 2, 3].map((routes) => [[1, DEVOTE, Math.round((broken * routes) / 3)]]),
});
