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
import { changeHoldings, type Player, records } from "../Player";
import { playerInfo } from "../profile";
import { randomInt } from "../random";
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

/** Notes and returns what is new. */
function addToHistory(player: Player): Fill<HeroHistoryListP_Hero_S2C> | undefined {
  const { history, transforms } = recordOf(player);
  const { heroes } = player.holdings;
  const codes = heroes.map(({ code }) => code).filter((code) => !history.includes(code));
  const levels = heroes.map(({ code, transformLevel = 0 }) => [row(HeroLO, code).subType, transformLevel] as const);
  const risen = Object.fromEntries(levels.filter(([subType, level]) => level > (transforms[subType] ?? 0)));
  history.push(...codes);
  Object.assign(transforms, risen);
  return codes.length || Object.keys(risen).length ? historyOf(codes, risen) : undefined;
}

function openPotential(player: Player, hero: ReturnType<typeof ownHero>): Potential {
  const record = heroRecord(player, hero);
  return (hasPotential(record, rows) && potentialOf(record, rows)) || refuse(ErrorCode.NotReached);
}

function atMost(num = 0, most: number): number {
  if (num <= 0) refuse(ErrorCode.BadRequest);
  return num > most ? refuse(ErrorCode.Limit) : num;
}

/** Makes a line-up the main team. */
function setMainTeam(player: Player, line: Line): Fill<Hero_GameDef_S2C>[] {
  checkLine(player, line);
  const off = mainTeam(player).map(({ uuid }) => [uuid, { pos: 0 }] as const);
  return changeHeroes(player, Object.fromEntries([...off, ...[...line].map(([pos, uuid]) => [uuid, { pos }] as const)]));
}

/** A void hero that can be bound to the partner. */
function unbound(player: Player, voidHeroUuid: string | undefined, partnerUuid: string | undefined): ReturnType<typeof ownHero> {
  const [hero, partner] = [ownHero(player, voidHeroUuid), ownHero(player, partnerUuid)];
  const isVoid = ({ code }: { code: number }): boolean => !!row(HeroLO, code).isVoidHero;
  const isFree = !hero.boundHeroUuid && !player.holdings.heroes.some(({ boundHeroUuid }) => boundHeroUuid === partner.uuid);
  return isVoid(hero) && !isVoid(partner) && isFree ? hero : refuse(ErrorCode.BadRequest);
}

const tracker = new ChangeTracker(({ player }) => heroRecords(player).map((hero) => [hero.uuid!, hero]));

developerOrders({
  AddAttr({ pos, attrs }, { player }) {
    const { uuid, added } = mainTeam(player).find((hero) => hero.pos === pos) ?? refuse(ErrorCode.Missing);
    const sums = { ...added };
    for (const [type, value] of attrs ?? []) sums[type] = (sums[type] ?? 0) + value;
    changeHero(player, uuid, { added: sums });
  },

  /** Keeps the main team and its partners; the others' gear is free again. */
  ClearHeroBag(_message, { player }) {
    const team = mainTeam(player);
    const stays = (uuid = ""): boolean => team.some((hero) => [hero.uuid, hero.boundHeroUuid].includes(uuid));
    const isLeft = ({ heroUuid }: { heroUuid?: string }): boolean => !!heroUuid && !stays(heroUuid);
    changePieces(player, "runes", (runes) => runes.filter(isLeft).forEach((rune) => takeOff(runes, rune)));
    changePieces(player, "toys", (toys) => toys.filter(isLeft).forEach((toy) => changeToy(toys, toy, { heroUuid: undefined })));
    changeMagicals(player, (treasures) => treasures.filter(isLeft).forEach((one) => void delete one.heroUuid));
    const { heroes, vehicles = [] } = player.holdings;
    changeHoldings(player, {
      heroes: heroes.filter(({ uuid }) => stays(uuid)),
      vehicles: vehicles.map((vehicle) => (isLeft(vehicle) ? { ...vehicle, heroUuid: "" } : vehicle)),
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
      const levels = atMost(num, levelCap(hero, player.holdings.level, rows) - hero.level);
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
    HeroFoster({ uuid, count: asked }, { player }) {
      const hero = ownHero(player, uuid);
      const potential = openPotential(player, hero);
      const values = potential.values.map(({ value }) => value);
      const ranges = JSON.parse(potential.row.attrRange) as [least: number, most: number][];
      let done = 0;
      for (const most = atMost(asked, 10); done < most && potential.values.some(({ cap }, i) => values[i]! < cap); done++) {
        potential.values.forEach(({ cap }, i) => {
          const [least, most] = ranges[i]!;
          values[i] = Math.min(cap, values[i]! + least + randomInt(most - least + 1));
        });
      }
      if (!done) refuse(ErrorCode.Limit);
      const { clientCost } = settle(player, multiply(potential.row.fosterCosts.slice(0, 1), done));
      const fosterAttr = Object.fromEntries(values.map((value, i) => [i + 1, value]));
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
      const hero = unbound(player, voidHeroUuid, boundHeroUuid);
      return { previewHeroes: [heroRecord(player, { ...hero, boundHeroUuid })] };
    },

    BindVoidHero({ voidHeroUuid, boundHeroUuid = "" }, { player }) {
      const { uuid } = unbound(player, voidHeroUuid, boundHeroUuid);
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
      const others = [...mainLine(player)].filter(([, one]) => one !== uuid);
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

/** Pushes a conversion's results. The common info comes last, as a signal. */
export function pushConversion(session: Session): void {
  const { player } = session;
  addToHistory(player);
  pushHeroes(session);
  const { history, transforms } = recordOf(player);
  session.push(HeroHistoryListP_Hero_S2C, historyOf(history, transforms));
  session.push(HeroCommonInfoP_Hero_S2C, { commonInfo: commonInfo(player) });
}
