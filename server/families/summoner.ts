import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import * as SummonerProto from "@/proxy/proto/SummonerProto";
import { mergeAmounts } from "@/rules/costs";
import {
  CASTING_PLACES, destinyNodes, learnedSkills, trainerHeroCap, trainerLevelCosts, trainerSectionCap, trainerSectionCosts,
} from "@/rules/summoner";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { summoner, summonerInfo } from "../hero/summoner";
import { settle } from "../settle";
import { rows } from "../tables";

export default family("Summoner", null, SummonerProto, {
  GetSummonerInfo: (_message, { player }) => ({ summonerInfo: summonerInfo(player) }),

  UpGradeSummoner({ num = 1 }, { player }) {
    const own = summoner(player);
    const cap = Math.min(trainerSectionCap(own.sectionLevel, rows), trainerHeroCap(player.holdings.heroes.map(({ level }) => level)));
    if (num < 1) refuse(ErrorCode.BadRequest);
    if (own.level + num > cap) refuse(ErrorCode.Limit);
    const costs = Array.from({ length: num }, (_, i) => trainerLevelCosts(own.level + i, rows)).flat();
    const { clientCost } = settle(player, mergeAmounts(costs));
    own.level += num;
    return { clientCost, summonerInfo: summonerInfo(player) };
  },

  UpSectionSummoner(_message, { player }) {
    const own = summoner(player);
    const costs = trainerSectionCosts(own.sectionLevel, rows);
    if (own.level < trainerSectionCap(own.sectionLevel, rows) || !costs.length) refuse(ErrorCode.NotReached);
    const { clientCost } = settle(player, costs);
    own.sectionLevel++;
    return { clientCost, summonerInfo: summonerInfo(player) };
  },

  /** A skill that was learned takes a free place of the casting row. */
  ActivateDestiny(_message, { player }) {
    const own = summoner(player);
    const { costs, desSkill } = destinyNodes(rows)[own.destinyNum] ?? refuse(ErrorCode.Limit);
    const { clientCost } = settle(player, costs);
    own.destinyNum++;
    const free = own.skills.includes(0) ? own.skills.indexOf(0) : own.skills.length;
    if (desSkill?.length && free < CASTING_PLACES) own.skills[free] = desSkill[0]!;
    return { clientCost, summonerInfo: summonerInfo(player) };
  },

  /** The whole row. Skills must have been learned, and appear once. */
  ChangeDestinyFormation({ skills = [] }, { player }) {
    const own = summoner(player);
    const row = [...skills];
    const cast = row.filter(Boolean);
    const known = learnedSkills(own, rows);
    const isSound = row.length <= CASTING_PLACES && new Set(cast).size === cast.length && cast.every((skill) => known.includes(skill));
    if (!isSound) refuse(ErrorCode.BadRequest);
    own.skills = row;
    return { summonerInfo: summonerInfo(player) };
  },
}, {
  locks: {
    ActivateDestiny: Feature.SummonerDestiny,
    ChangeDestinyFormation: Feature.SummonerDestiny,
    UpGradeSummoner: Feature.SummonerUpGrade,
    UpSectionSummoner: Feature.SummonerUpSection,
  },
});
