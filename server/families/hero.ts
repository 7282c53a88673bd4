import { HeroLO, HeroUpstarCostsLO } from "@/config/hero";
import type { Triple } from "@/config/table";
import type { Fill } from "@/extension/socket/fields";
import type { Hero_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import * as HeroProto from "@/proxy/proto/HeroProto";
import {
  HeroCommonInfoP_Hero_S2C,
  HeroHistoryListP_Hero_S2C,
  HeroInfoP_Hero_S2C,
  HeroPutDownType_Hero_Enum as PutDown,
  HeroRollbackType_Hero_Enum as Rollback,
} from "@/proxy/proto/HeroProto";
import { PlayerInfoP_PlayerInfo_S2C } from "@/proxy/proto/PlayerInfoProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { mergeAmounts, multiply, toRewards } from "@/rules/costs";
import {
  hasPotential, isAtSectionEnd, isMaxStar, levelCap, levelCosts, openAwakening, type Potential, potentialOf, sectionCosts,
} from "@/rules/heroGrowth";
import { countDeed } from "../deeds";
import { developerOrders } from "../developerOrders";
import { ErrorCode, refuse } from "../errors";
import { family, limitList } from "../Family";
import { claim, claimMilestone, claimTier, commonInfo, handbook } from "../hero/handbook";
import { changeHero, changeHeroes, growthCosts, heroRecord, heroRecords, mainTeam, ownHero } from "../hero/heroes";
import { checkLine, type Line, mainLine, putDown, separateHeroes } from "../hero/lineUps";
import { changePieces } from "../hero/pieces";
import { changeMagicals } from "../holdings/magical";
import { takeOff } from "../holdings/rune";
import { changeToy } from "../holdings/toy";
import { ChangeTracker } from "../ChangeTracker";
import { changeHoldings, type Player } from "../Player";
import { playerInfo } from "../profile";
import { randomInt } from "../random";
import { records } from "../records";
import type { Session } from "../Session";
import { settle } from "../settle";
import { constant, row, rows } from "../tables";

const recordOf = records("Hero", () => ({
  /** Every code that the player has owned. */
  history: [] as number[],
  /** The highest transform level of each species. */
  transforms: {} as Record<number, number>,
}));

/** Every species that a player has owned. */
export const speciesOf = (player: Player): number[] => recordOf(player).history.map((code) => row(HeroLO, code).subType);

const historyOf = (codes: readonly number[], transforms: Readonly<Record<number, number>>): Fill<HeroHistoryListP_Hero_S2C> => ({
  historyList: codes.map((code) => ({ code })),
  historyTransformList: Object.entries(transforms).map(([subType, transformLevel]) => ({ subType: Number(subType), transformLevel })),
});

/** Adds the heroes and transformations that are new to the history, and returns them. */
function addToHistory(player: Player): Fill<HeroHistoryListP_Hero_S2C> | undefined {
  const { history, transforms } = recordOf(player);
  const { heroes } = player.holdings;
  const newCodes = heroes.map(({ code }) => code).filter((code) => !history.includes(code));
  const newTransforms: Record<number, number> = {};
  for (const { code, transformLevel = 0 } of heroes) {
    const { subType } = row(HeroLO, code);
    if (transformLevel > (transforms[subType] ?? 0)) newTransforms[subType] = transformLevel;
  }
  history.push(...newCodes);
  Object.assign(transforms, newTransforms);
  return newCodes.length || Object.keys(newTransforms).length ? historyOf(newCodes, newTransforms) : undefined;
}

function openPotential(player: Player, hero: ReturnType<typeof ownHero>): Potential {
  const record = heroRecord(player, hero);
  return (hasPotential(record, rows) && potentialOf(record, rows)) || refuse(ErrorCode.NotReached);
}

/** Returns a request's number, or refuses it. */
function checkedNum(num = 0, max: number): number {
  if (num <= 0) refuse(ErrorCode.BadRequest);
  return num > max ? refuse(ErrorCode.Limit) : num;
}

/** Makes a line-up the main team. */
function setMainTeam(player: Player, line: Line): Fill<Hero_GameDef_S2C>[] {
  checkLine(player, line);
  const changes: Record<string, { pos: number }> = {};
  for (const { uuid } of mainTeam(player)) changes[uuid] = { pos: 0 };
  for (const [pos, uuid] of line) changes[uuid] = { pos };
  return changeHeroes(player, changes);
}

/** Returns a void hero that can be bound to a partner, or refuses. */
function bindableHero(player: Player, voidHeroUuid: string | undefined, partnerUuid: string | undefined): ReturnType<typeof ownHero> {
  const hero = ownHero(player, voidHeroUuid);
  const partner = ownHero(player, partnerUuid);
  const isVoid = ({ code }: { code: number }): boolean => !!row(HeroLO, code).isVoidHero;
  const isFree = !hero.boundHeroUuid && !player.holdings.heroes.some(({ boundHeroUuid }) => boundHeroUuid === partner.uuid);
  return isVoid(hero) && !isVoid(partner) && isFree ? hero : refuse(ErrorCode.BadRequest);
}

const tracker = new ChangeTracker(({ player }) => heroRecords(player).map((hero) => [hero.uuid!, hero]));

developerOrders({
  AddAttr({ pos, attrs }, { player }) {
    const { uuid, added } = mainTeam(player).find((hero) => hero.pos === pos) ?? refuse(ErrorCode.Missing);
    const total = { ...added };
    for (const [type, value] of attrs ?? []) total[type] = (total[type] ?? 0) + value;
    changeHero(player, uuid, { added: total });
  },

  /** Keeps the main team and its partners; the others' gear is free again. */
  ClearHeroBag(_message, { player }) {
    const team = mainTeam(player);
    const stays = (uuid = ""): boolean => team.some((hero) => [hero.uuid, hero.boundHeroUuid].includes(uuid));
    const losesHero = ({ heroUuid }: { heroUuid?: string }): boolean => !!heroUuid && !stays(heroUuid);
    changePieces(player, "runes", (runes) => runes.filter(losesHero).forEach((rune) => takeOff(runes, rune)));
    changePieces(player, "toys", (toys) => toys.filter(losesHero).forEach((toy) => changeToy(toys, toy, { heroUuid: undefined })));
    changeMagicals(player, (treasures) => {
      for (const treasure of treasures) if (losesHero(treasure)) delete treasure.heroUuid;
    });
    const { heroes, vehicles = [] } = player.holdings;
    changeHoldings(player, {
      heroes: heroes.filter(({ uuid }) => stays(uuid)),
      vehicles: vehicles.map((vehicle) => (losesHero(vehicle) ? { ...vehicle, heroUuid: "" } : vehicle)),
    });
  },
});

export default family(
  "Hero",
  null,
  HeroProto,
  {
    GetHeroInfo(_message, session) {
      const { player, world } = session;
      tracker.follow(session);
      // The power in the login's reply may be outdated by now.
      session.push(PlayerInfoP_PlayerInfo_S2C, { info: playerInfo(player, world).info });
      return { heroList: heroRecords(player) };
    },

    GetHeroPutOnInfo: (_message, { player }) => ({ heroList: mainTeam(player).map((hero) => heroRecord(player, hero)) }),

    GetHeroLastestInfo: ({ uuids }, { player }) => ({
      heroList: limitList(uuids).map((uuid) => heroRecord(player, ownHero(player, uuid))),
    }),

    GetHeroCommonInfo(_message, { player }) {
      addToHistory(player);
      const { history, transforms } = recordOf(player);
      return { ...historyOf(history, transforms), commonInfo: commonInfo(player) };
    },

    // The handbook

    GetHeroStarHandBookPoint({ code = 0, transformLevel = 0 }, { player }) {
      const { history, transforms } = recordOf(player);
      if (transformLevel) claimMilestone(player, code, transformLevel, transforms);
      else claim(handbook(player).heroes, history, code);
      return { commonInfo: commonInfo(player) };
    },

    GetHeroStarHandBookReward({ id = 0 }, { player }) {
      const { clientReward } = claimTier(player, id);
      return { clientReward, commonInfo: commonInfo(player) };
    },

    // Growth

    HeroUpGrade({ uuid, num }, session) {
      const { player } = session;
      const hero = ownHero(player, uuid);
      const levels = checkedNum(num, levelCap(hero, player.holdings.level, rows) - hero.level);
      const { clientCost } = settle(player, mergeAmounts(levelCosts(hero.level, levels, rows).flat()));
      countDeed(session, When.HeroUpGradeTimes, levels);
      return { clientCost, hero: changeHero(player, hero.uuid, { level: hero.level + levels }) };
    },

    HeroUpSection({ uuid }, { player }) {
      const hero = ownHero(player, uuid);
      const { sectionLevel = 0 } = hero;
      if (!isAtSectionEnd(hero, rows)) refuse(ErrorCode.NotReached);
      const { clientCost } = settle(player, sectionCosts(sectionLevel, rows));
      return { clientCost, hero: changeHero(player, hero.uuid, { sectionLevel: sectionLevel + 1 }) };
    },

    HeroUpStar({ uuid }, { player }) {
      const hero = ownHero(player, uuid);
      if (isMaxStar(hero.code, rows)) refuse(ErrorCode.Limit);
      if (openAwakening(heroRecord(player, hero), rows)) refuse(ErrorCode.NotReached);
      const { costs, nextCode, playerLevel } = row(HeroUpstarCostsLO, hero.code);
      if (player.holdings.level < playerLevel) refuse(ErrorCode.LowLevel);
      const { clientCost } = settle(player, costs);
      return { clientCost, hero: changeHero(player, hero.uuid, { code: nextCode }) };
    },

    AwakeHero({ uuid }, { player }) {
      const hero = ownHero(player, uuid);
      const next = openAwakening(heroRecord(player, hero), rows) ?? refuse(ErrorCode.NotReached);
      const { clientCost } = settle(player, next.cost.slice(0, 1));
      return { clientCost, hero: changeHero(player, hero.uuid, { awakeLevel: next.awakeLevel }) };
    },

    /** Stops once no value can rise any more, and charges only for what was done. */
    HeroFoster({ uuid, count }, { player }) {
      const hero = ownHero(player, uuid);
      const potential = openPotential(player, hero);
      const values = potential.values.map(({ value }) => value);
      const ranges = JSON.parse(potential.row.attrRange) as [min: number, max: number][];
      const canRise = (): boolean => potential.values.some(({ cap }, index) => values[index]! < cap);
      const maxRounds = checkedNum(count, 10);
      let rounds = 0;
      while (rounds < maxRounds && canRise()) {
        potential.values.forEach(({ cap }, index) => {
          const [min, max] = ranges[index]!;
          values[index] = Math.min(cap, values[index]! + min + randomInt(max - min + 1));
        });
        rounds++;
      }
      if (!rounds) refuse(ErrorCode.Limit);
      const { clientCost } = settle(player, multiply(potential.row.fosterCosts.slice(0, 1), rounds));
      const fosterAttr = Object.fromEntries(values.map((value, index) => [index + 1, value]));
      return { clientCost, hero: changeHero(player, hero.uuid, { fosterAttr }) };
    },

    HeroFosterUpGrade({ uuid }, { player }) {
      const hero = ownHero(player, uuid);
      const potential = openPotential(player, hero);
      if (!potential.isFull || potential.isLast) refuse(ErrorCode.NotReached);
      const { clientCost } = settle(player, potential.row.upgradeCosts.slice(0, 1));
      return { clientCost, hero: changeHero(player, hero.uuid, { fosterLevel: potential.level + 1 }) };
    },

    HeroRollbackPreview({ uuid, type }, { player }) {
      if (type !== Rollback.Level) refuse(ErrorCode.NotBuilt);
      const rewards = toRewards(growthCosts(ownHero(player, uuid)));
      return { rewardPreview: { rewards } };
    },

    HeroRollback({ uuid, type }, { player }) {
      if (type !== Rollback.Level) refuse(ErrorCode.NotBuilt);
      const { clientReward } = settle(player, [], growthCosts(ownHero(player, uuid)));
      return { clientReward, hero: changeHero(player, uuid!, { level: 1, sectionLevel: 0 }) };
    },

    // Void heroes

    BindVoidHeroPreview({ voidHeroUuid, boundHeroUuid }, { player }) {
      const hero = bindableHero(player, voidHeroUuid, boundHeroUuid);
      return { previewHeroes: [heroRecord(player, { ...hero, boundHeroUuid })] };
    },

    BindVoidHero({ voidHeroUuid, boundHeroUuid = "" }, { player }) {
      const { uuid } = bindableHero(player, voidHeroUuid, boundHeroUuid);
      separateHeroes(player, uuid, boundHeroUuid);
      const hero = changeHero(player, uuid, { boundHeroUuid });
      return { heros: [hero], transformHeroes: [{ uuid, transformLevel: hero.transformLevel }] };
    },

    UnbindVoidHero({ voidHeroUuid }, { player }) {
      const { uuid, boundHeroUuid } = ownHero(player, voidHeroUuid);
      if (!boundHeroUuid) refuse(ErrorCode.BadRequest);
      const { clientCost } = settle(player, constant<Triple[]>("VoidHeroUnbindCosts"));
      return { clientCost, heroes: [changeHero(player, uuid, { boundHeroUuid: undefined })] };
    },

    // The main team

    HeroPutOn({ uuid = "", pos = 0 }, { player }) {
      const others = [...mainLine(player)].filter(([_pos, heroUuid]) => heroUuid !== uuid);
      return { heroList: setMainTeam(player, new Map([...others, [pos, uuid]])) };
    },

    HeroChangeFormation: ({ formation }, { player }) => ({ heroList: setMainTeam(player, new Map(formation)) }),

    HeroPutDown({ uuid, type = PutDown.Normal, newUuid }, { player }) {
      const { pos } = ownHero(player, uuid);
      const { line, clientReward } = putDown(player, mainLine(player), pos || refuse(ErrorCode.BadRequest), type, newUuid);
      return { clientReward, heroList: setMainTeam(player, line) };
    },
  },
  {
    locks: {
      AwakeHero: Feature.HeroAwaken,
      BindVoidHero: Feature.HeroVoid,
      HeroFoster: Feature.HeroFoster,
      HeroFosterUpGrade: Feature.HeroFoster,
      HeroUpGrade: Feature.HeroUpGrade,
      HeroUpSection: Feature.HeroUpSection,
      HeroUpStar: Feature.HeroUpStar,
    },
    pushChanges: pushHeroes,
  },
);

/** Pushes the records of heroes that have changed, and with them the player's power. */
function pushHeroes(session: Session): void {
  const { player, world } = session;
  const heroList = tracker.takeChanges(session);
  if (!heroList.length) return;
  session.push(HeroInfoP_Hero_S2C, { heroList });
  session.push(PlayerInfoP_PlayerInfo_S2C, { info: playerInfo(player, world).info });
  const history = addToHistory(player);
  if (history) session.push(HeroHistoryListP_Hero_S2C, history);
}

/** Pushes a conversion's results. At the common info, which comes last, the client shows them. */
export function pushConversion(session: Session): void {
  const { player } = session;
  addToHistory(player);
  pushHeroes(session);
  const { history, transforms } = recordOf(player);
  session.push(HeroHistoryListP_Hero_S2C, historyOf(history, transforms));
  session.push(HeroCommonInfoP_Hero_S2C, { commonInfo: commonInfo(player) });
}
