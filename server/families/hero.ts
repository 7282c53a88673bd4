import { HeroUpstarCostsLO } from "@/config/hero";
import type { Triple } from "@/config/table";
import type { Fill } from "@/extension/socket/fields";
import type { Hero_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import * as HeroProto from "@/proxy/proto/HeroProto";
import {
  HeroHistoryListP_Hero_S2C,
  HeroInfoP_Hero_S2C,
  HeroPutDownType_Hero_Enum as PutDown,
  HeroRollbackType_Hero_Enum as Rollback,
} from "@/proxy/proto/HeroProto";
import { PlayerInfoP_PlayerInfo_S2C } from "@/proxy/proto/PlayerInfoProto";
import { isAtSectionGate, isMaxStar, levelCap, levelCosts, openAwakening, potentialOf, sectionCosts } from "@/rules/heroGrowth";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { changeHero, changeHeroes, heroRecord, heroRecords, mainTeam, ownHero, SLOTS } from "../heroes";
import { type Hero, type Player, records } from "../Player";
import type { Session } from "../Session";
import { settle, times } from "../settle";
import { row, rows } from "../tables";
import { playerInfo } from "./playerInfo";

const record = records("Hero", () => ({
  /** Every code that the player has owned. */
  history: [] as number[],
}));

/** Notes the codes that are new to a player. */
function remember(player: Player): number[] {
  const { history } = record(player);
  const codes = player.holdings.heroes.map(({ code }) => code).filter((code) => !history.includes(code));
  history.push(...codes);
  return codes;
}

function count(num = 0, most: number): number {
  if (num <= 0) refuse(ErrorCode.BadRequest);
  return num > most ? refuse(ErrorCode.Limit) : num;
}

/** What raised a hero's level and section. */
const spent = ({ level, sectionLevel = 0 }: Pick<Hero, "level" | "sectionLevel">): Triple[] => [
  ...levelCosts(1, level - 1, rows).flat(),
  ...Array.from({ length: sectionLevel }, (_, section) => sectionCosts(section, rows)).flat(),
];

const total = (costs: readonly Triple[]): Triple[] => {
  const sums = new Map<string, Triple>();
  for (const [type, code, num] of costs) sums.set(`${type},${code}`, [type, code, num + (sums.get(`${type},${code}`)?.[2] ?? 0)]);
  return [...sums.values()];
};

/** Puts heroes on slots and the others of the team off; nobody stands with their partner, and somebody has to stand. */
function lineUp(player: Player, uuidBySlot: ReadonlyMap<number, string>): Fill<Hero_GameDef_S2C>[] {
  const uuids = [...uuidBySlot.values()];
  const heroes = uuids.map((uuid) => ownHero(player, uuid));
  const isSound = uuids.length && new Set(uuids).size === uuids.length && [...uuidBySlot.keys()].every((slot) => SLOTS.includes(slot));
  if (!isSound || heroes.some(({ boundHeroUuid }) => boundHeroUuid && uuids.includes(boundHeroUuid))) refuse(ErrorCode.BadRequest);
  const off = mainTeam(player).map(({ uuid }) => [uuid, { pos: 0 }] as const);
  return changeHeroes(player, Object.fromEntries([...off, ...[...uuidBySlot].map(([pos, uuid]) => [uuid, { pos }] as const)]));
}

const line = (player: Player): Map<number, string> => new Map(mainTeam(player).map(({ pos, uuid }) => [pos!, uuid]));

export default family(
  "Hero",
  HeroProto,
  {
    GetHeroInfo(_message, session) {
      const heroList = heroRecords(session.player);
      known.set(session, new Map(heroList.map((hero) => [hero.uuid!, print(hero)])));
      return { heroList };
    },

    GetHeroPutOnInfo: (_message, { player }) => ({ heroList: mainTeam(player).map((hero) => heroRecord(player, hero)) }),

    GetHeroLastestInfo: ({ uuids }, { player }) => ({
      heroList: Array.from(uuids ?? [], (uuid) => heroRecord(player, ownHero(player, uuid))),
    }),

    GetHeroCommonInfo(_message, { player }) {
      remember(player);
      return { historyList: record(player).history.map((code) => ({ code })), commonInfo: {} };
    },

    // Growth

    HeroUpGrade({ uuid, num }, { player }) {
      const hero = ownHero(player, uuid);
      const levels = count(num, levelCap(hero, player.holdings.level, rows) - hero.level);
      const { clientCost } = settle(player, total(levelCosts(hero.level, levels, rows).flat()));
      return { clientCost, hero: changeHero(player, hero.uuid, { level: hero.level + levels }) };
    },

    HeroUpSection({ uuid }, { player }) {
      const hero = ownHero(player, uuid);
      const { sectionLevel = 0 } = hero;
      if (!isAtSectionGate(hero, rows)) refuse(ErrorCode.NotReached);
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

    /** Ends early when nothing can gain any more; only what was done is paid for. */
    HeroFoster({ uuid, count: asked }, { player }) {
      const hero = ownHero(player, uuid);
      const potential = potentialOf(heroRecord(player, hero), rows) ?? refuse(ErrorCode.NotReached);
      const values = potential.values.map(({ value }) => value);
      const ranges = JSON.parse(potential.row.attrRange) as [least: number, most: number][];
      let done = 0;
      for (const most = count(asked, 10); done < most && potential.values.some(({ cap }, i) => values[i]! < cap); done++) {
        potential.values.forEach(({ cap }, i) => {
          const [least, most] = ranges[i]!;
          values[i] = Math.min(cap, values[i]! + least + Math.floor(Math.random() * (most - least + 1)));
        });
      }
      if (!done) refuse(ErrorCode.Limit);
      const { clientCost } = settle(player, times(potential.row.fosterCosts.slice(0, 1), done));
      const fosterAttr = Object.fromEntries(values.map((value, i) => [i + 1, value]));
      return { clientCost, hero: changeHero(player, hero.uuid, { fosterAttr }) };
    },

    HeroFosterUpGrade({ uuid }, { player }) {
      const hero = ownHero(player, uuid);
      const potential = potentialOf(heroRecord(player, hero), rows);
      if (!potential?.isFull || potential.isLast) return refuse(ErrorCode.NotReached);
      const { clientCost } = settle(player, potential.row.upgradeCosts.slice(0, 1));
      return { clientCost, hero: changeHero(player, hero.uuid, { fosterLevel: potential.level + 1 }) };
    },

    HeroRollbackPreview({ uuid, type }, { player }) {
      if (type !== Rollback.Level) refuse(ErrorCode.NotBuilt);
      const rewards = total(spent(ownHero(player, uuid))).map(([type, code, num]) => ({ type, code, num }));
      return { rewardPreview: { rewards } };
    },

    HeroRollback({ uuid, type }, { player }) {
      if (type !== Rollback.Level) refuse(ErrorCode.NotBuilt);
      const { clientReward } = settle(player, [], total(spent(ownHero(player, uuid))));
      return { clientReward, hero: changeHero(player, uuid!, { level: 1, sectionLevel: 0 }) };
    },

    // The main team

    HeroPutOn({ uuid = "", pos = 0 }, { player }) {
      const team = line(player);
      for (const [slot, one] of team) if (one === uuid) team.delete(slot);
      return { heroList: lineUp(player, team.set(pos, uuid)) };
    },

    HeroChangeFormation: ({ formation }, { player }) => ({ heroList: lineUp(player, new Map(formation)) }),

    /** Who takes the place may stand on the board already: then the two change places. */
    HeroPutDown({ uuid, type, newUuid }, { player }) {
      const hero = ownHero(player, uuid);
      const { pos } = hero;
      if (!pos) return refuse(ErrorCode.BadRequest);
      const team = line(player);
      const other = newUuid ? ownHero(player, newUuid) : undefined;
      if (other?.pos) team.set(other.pos, hero.uuid);
      if (other) team.set(pos, other.uuid);
      else team.delete(pos);
      lineUp(player, team);
      if (type === PutDown.Change && other) {
        const growth = ({ level, sectionLevel = 0 }: Pick<Hero, "level" | "sectionLevel">) => ({ level, sectionLevel });
        changeHeroes(player, { [hero.uuid]: growth(other), [other.uuid]: growth(hero) });
      }
      const reward = type === PutDown.Reborn ? total(spent(hero)) : [];
      const { clientReward } = settle(player, [], reward);
      if (type === PutDown.Reborn) changeHero(player, hero.uuid, { level: 1, sectionLevel: 0 });
      return { clientReward, heroList: [hero.uuid, ...line(player).values()].map((one) => heroRecord(player, ownHero(player, one))) };
    },
  },
  tellChanges,
);

/** The heroes that a client knows, as they were told. */
const known = new WeakMap<Session, Map<string, string>>();

const print = ({ attr, fosterAttr, ...rest }: Fill<Hero_GameDef_S2C>): string =>
  JSON.stringify([rest, [...(attr ?? [])], [...(fosterAttr ?? [])]]);

/** Whatever has made heroes stronger: their new records follow, and with them the player's power. */
function tellChanges(session: Session): void {
  const { player, world } = session;
  const told = known.get(session);
  if (!told) return;
  const heroList = heroRecords(player).filter((hero) => told.get(hero.uuid!) !== print(hero));
  if (!heroList.length) return;
  for (const hero of heroList) told.set(hero.uuid!, print(hero));
  session.push(HeroInfoP_Hero_S2C, { heroList });
  session.push(PlayerInfoP_PlayerInfo_S2C, { info: playerInfo(player, world).info });
  const codes = remember(player);
  if (codes.length) session.push(HeroHistoryListP_Hero_S2C, { historyList: codes.map((code) => ({ code })) });
}
