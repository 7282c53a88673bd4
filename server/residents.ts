import { HeroLO } from "@/config/hero";
import { EGuildPositionType_Guild_Enum as Post } from "@/proxy/proto/GuildProto";
import { newPlayer, type Player } from "./Player";
import smallTalk from "./smallTalk.json";
import { rows } from "./tables";

/** How far each has come, by name. */
const STAGES = {
  豆包: 3, Biscuit: 7, 旺财: 12, Mochi: 16, 布丁: 21, Rocky: 26, 可乐: 31, Luna: 36, 毛球: 41, Pepper: 46, 大黄: 52, Waffles: 58,
};
const SPECIES = 10;
/** A star more for so many stages. */
const STAGES_A_STAR = 4;
/** Beyond it they wear titles and skins. */
const STAGE_OF_TITLES = 22;
/** Those who have come further belong to a guild, which the strongest leads. */
const STAGE_OF_GUILDS = 10;
const strongest = Math.max(...Object.values(STAGES));

/** What they say, and what they answer to somebody who writes like this. */
export const wordsOf = (text: string): (typeof smallTalk)["cn"] => smallTalk[/\p{Script=Han}/u.test(text) ? "cn" : "en"];

/** The players without accounts: they fill a server's chat, ranks and arenas, and begin anew with it. */
export const residents = (serverId: number, now: number): Player[] =>
  Object.entries(STAGES).map(([name, stage], i) => {
    const player = newPlayer(serverId * 100 + i, serverId, now);
    const sectionLevel = Math.ceil(stage / 10) - 1;
    const count = Math.min(5, stage - 1);
    const heroes = Array.from({ length: count }, (_, place) => ({
      uuid: `${player.playerId}-${place}`,
      code: 41000001 + ((i + place * 3) % SPECIES) * 100 + Math.floor(stage / STAGES_A_STAR),
      level: stage,
      sectionLevel,
      pos: place + 1,
    }));
    const position = stage === strongest ? Post.EGuildPositionTypePresident : Post.EGuildPositionTypeOridinary;
    const title = Math.floor((stage - STAGE_OF_TITLES) / 4);
    const titles = title > 0 ? [{ uuid: "title", code: title, expiredDt: 0 }] : [];
    const dermaCode = title > 0 ? 100001 + (i % 5) : 0;
    for (const { code } of heroes) if (!rows(HeroLO).has(code)) throw new Error(`${name} has no hero ${code}`);
    return {
      ...player,
      name,
      holdings: { ...player.holdings, level: stage, heroes, titles },
      records: {
        PlayerInfo: { avatar: `head_${1001 + i}`, named: true, loginDays: stage },
        HangUpSystem: { sectionId: stage + 1, record: stage },
        Guild: stage > STAGE_OF_GUILDS ? { guildId: serverId, position } : {},
        Summoner: { level: stage, sectionLevel, dermaCode },
        SummonerTitle: { worn: Math.max(title, 0) },
      },
    };
  });
