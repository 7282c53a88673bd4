import type { Triple } from "@/config/table";
import type { Fill } from "@/extension/socket/fields";
import type { TransformHero_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { HeroTransformType_Hero_Enum as Step } from "@/proxy/proto/HeroProto";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import * as TransformHeroProto from "@/proxy/proto/TransformHeroProto";
import type { TransformInfo_TransformHero_S2C } from "@/proxy/proto/TransformHeroProto";
import { multiply } from "@/rules/costs";
import { isTalentOpen, SECTION_STEPS, talentsOf, transformRow } from "@/rules/heroTransform";
import { developerOrders, parseRecord } from "../developerOrders";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { changeHero, heroRecords, ownHero } from "../hero/heroes";
import { adsToday, checkAd, countAd } from "../payment/ads";
import type { Player } from "../Player";
import { records } from "../records";
import { settle } from "../settle";
import { constant, rows } from "../tables";
import type { World } from "../World";

/** The item that a step costs besides time. */
const TRANSFORM_ITEM = 31003002;

const recordOf = records("TransformHero", () => ({
  /** The running step's hero, and since when its progress isn't in `done`. */
  uuid: "",
  since: 0,
  /** Progress of each hero's step until then. */
  done: {} as Record<string, number>,
  ads: 0,
  adDt: 0,
}));

const isLastOfSection = (level: number): boolean => level % SECTION_STEPS === SECTION_STEPS - 1;

/** Progress that a step takes; the last one of a section takes twice as much. */
const neededProgress = (level: number): number => 10 * (level + 1) * (isLastOfSection(level) ? 2 : 1);

function infoOf(player: Player, world: World): Fill<TransformInfo_TransformHero_S2C> {
  const state = recordOf(player);
  const { uuid, since, done, adDt } = state;
  const { code = 0, transformLevel = 0 } = player.holdings.heroes.find((hero) => hero.uuid === uuid) ?? {};
  return {
    heroUuid: uuid,
    transformProGress: done[uuid] ?? 0,
    transformTotalProGress: transformRow(code, transformLevel + 1, rows) ? neededProgress(transformLevel) : 0,
    transformUpdateDt: since,
    adReduceProgressTimes: adsToday(state, world.now),
    adReduceProgressDt: adDt,
  };
}

const progressSince = (since: number, now: number): number => {
  const [amount, seconds] = constant<[number, number]>("TransformHeroIncrement");
  return Math.floor(((now - since) * amount) / seconds);
};

/** Brings the progress up to now. */
function updateProgress(player: Player, now: number): ReturnType<typeof recordOf> {
  const state = recordOf(player);
  if (state.uuid) state.done[state.uuid] = (state.done[state.uuid] ?? 0) + progressSince(state.since, now);
  state.since = now;
  return state;
}

/** Shortens the running step. Refused if fewer times would do. */
function shorten(player: Player, now: number, seconds: number, times = 1): void {
  const { uuid, done, since } = recordOf(player);
  const { transformLevel = 0 } = ownHero(player, uuid);
  const remainingProgress = neededProgress(transformLevel) - (done[uuid] ?? 0) - progressSince(since, now);
  const [amount, perSeconds] = constant<[number, number]>("TransformHeroIncrement");
  const progress = Math.round((seconds * amount) / perSeconds);
  if (remainingProgress <= progress * (times - 1)) refuse(ErrorCode.Limit);
  done[uuid] = (done[uuid] ?? 0) + progress * times;
}

const recordsOf = (player: Player): Fill<TransformHero_GameDef_S2C>[] =>
  heroRecords(player).flatMap(({ uuid, transformLevel }) => (transformLevel ? [{ uuid, transformLevel }] : []));

developerOrders(
  {},
  {
    setHeroTransform(extra, { player }) {
      const { uuid, level: transformLevel = 0 } = parseRecord<{ uuid: string; level: number }>(extra);
      const { code } = ownHero(player, uuid);
      if (transformLevel && !transformRow(code, transformLevel, rows)) refuse(ErrorCode.BadRequest);
      changeHero(player, uuid!, { transformLevel });
    },
  },
);

export default family("TransformHero", Feature.HeroTransform, TransformHeroProto, {
  GetTransformHeroInfo: (_message, { player, world }) => ({ heroList: recordsOf(player), transformInfo: infoOf(player, world) }),

  GetTransformingHeroInfo: (_message, { player, world }) => ({ transformInfo: infoOf(player, world) }),

  /** The step's time is over. The step itself is made by `TransformHero`. */
  FinishTransformHero: (_message, { player, world }) => ({ heroList: recordsOf(player), transformInfo: infoOf(player, world) }),

  /** Selects a hero, or makes the selected one's step. */
  TransformHero({ uuid }, { player, world }) {
    const hero = ownHero(player, uuid);
    const level = hero.transformLevel ?? 0;
    const next = transformRow(hero.code, level + 1, rows) ?? refuse(ErrorCode.NotReached);
    const state = recordOf(player);
    if (state.uuid !== hero.uuid) {
      updateProgress(player, world.now).uuid = hero.uuid;
      return { transformInfo: infoOf(player, world) };
    }
    if ((state.done[hero.uuid] ?? 0) + progressSince(state.since, world.now) < neededProgress(level)) refuse(ErrorCode.NotReached);
    const { clientCost } = settle(player, [[Entity.EEntityTypeItem, TRANSFORM_ITEM, next.progress]]);
    const { transformLevel } = changeHero(player, hero.uuid, { transformLevel: level + 1 });
    state.since = world.now;
    delete state.done[hero.uuid];
    const step = { type: isLastOfSection(level) ? Step.Large : Step.Little, level };
    return { clientCost, hero: { uuid, transformLevel }, transformInfo: infoOf(player, world), step };
  },

  ReduceTransformingTimeByItem({ num = 0 }, { player, world }) {
    const { clientCost } = settle(player, multiply(constant<Triple[]>("TransformHeroReduceTimeItem").slice(0, 1), num));
    shorten(player, world.now, constant("TransformHeroReduceTime"), num);
    return { clientCost, transformInfo: infoOf(player, world) };
  },

  ReduceTransformingTimeByAD(_message, { player, world }) {
    const state = recordOf(player);
    checkAd(state, world.now, constant("ADReduceHeroTransformProgressTimes"), constant("ADReduceHeroTransformProgressCD"));
    shorten(player, world.now, constant("ADReduceHeroTransformTime"));
    countAd(state, world.now);
    return { transformInfo: infoOf(player, world) };
  },

  ChooseTransformBuff({ uuid, code = 0 }, { player }) {
    const { transformLevel, transformBuffList = [], ...hero } = ownHero(player, uuid);
    const talents = talentsOf(hero.code, rows);
    const section = talents.findIndex((pair) => pair.includes(code));
    const isFree = section >= 0 && !talents[section]!.some((talent) => transformBuffList.includes(talent));
    if (!isFree || !isTalentOpen(section, transformLevel)) refuse(ErrorCode.BadRequest);
    changeHero(player, hero.uuid, { transformBuffList: [...transformBuffList, code] });
  },

  ResetTransformHeroBuff({ uuid }, { player }) {
    const hero = ownHero(player, uuid);
    if (!hero.transformBuffList?.length) refuse(ErrorCode.BadRequest);
    const { clientCost } = settle(player, constant<Triple[]>("ResetTransformBuffCosts"));
    changeHero(player, hero.uuid, { transformBuffList: [] });
    return { clientCost };
  },
});
