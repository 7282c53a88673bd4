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
    const trainer = summoner(player);
    const heroLevels = player.holdings.heroes.map(({ level }) => level);
    const cap = Math.min(trainerSectionCap(trainer.sectionLevel, rows), trainerHeroCap(heroLevels));
    if (num < 1) refuse(ErrorCode.BadRequest);
    if (trainer.level + num > cap) refuse(ErrorCode.Limit);
    const costs = Array.from({ length: num }, (_, index) => trainerLevelCosts(trainer.level + index, rows)).flat();
    const { clientCost } = settle(player, mergeAmounts(costs));
    trainer.level += num;
    return { clientCost, summonerInfo: summonerInfo(player) };
  },

  UpSectionSummoner(_message, { player }) {
    const trainer = summoner(player);
    const costs = trainerSectionCosts(trainer.sectionLevel, rows);
    if (trainer.level < trainerSectionCap(trainer.sectionLevel, rows) || !costs.length) refuse(ErrorCode.NotReached);
    const { clientCost } = settle(player, costs);
    trainer.sectionLevel++;
    return { clientCost, summonerInfo: summonerInfo(player) };
  },

  /** A skill that was learned takes a free place of the casting row. */
  ActivateDestiny(_message, { player }) {
    const trainer = summoner(player);
    const { costs, desSkill } = destinyNodes(rows)[trainer.destinyNum] ?? refuse(ErrorCode.Limit);
    const { clientCost } = settle(player, costs);
    trainer.destinyNum++;
    const { skills } = trainer;
    const freePlace = skills.includes(0) ? skills.indexOf(0) : skills.length;
    if (desSkill?.length && freePlace < CASTING_PLACES) skills[freePlace] = desSkill[0]!;
    return { clientCost, summonerInfo: summonerInfo(player) };
  },

  /** Replaces the casting row. Skills must have been learned, and appear once; 0 is a free place. */
  ChangeDestinyFormation({ skills = [] }, { player }) {
    const trainer = summoner(player);
    const castingRow = [...skills];
    const chosenSkills = castingRow.filter(Boolean);
    if (castingRow.length > CASTING_PLACES || new Set(chosenSkills).size < chosenSkills.length) refuse(ErrorCode.BadRequest);
    const learned = learnedSkills(trainer, rows);
    if (!chosenSkills.every((skill) => learned.includes(skill))) refuse(ErrorCode.BadRequest);
    trainer.skills = castingRow;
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
