import { isDeepStrictEqual } from "node:util";
import { HeroArtifactBaptizeLO, HeroArtifactLO } from "@/config/heroArtifact";
import type { Triple } from "@/config/table";
import type { Fill } from "@/extension/socket/fields";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { HeroArtifact_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import * as HeroArtifactProto from "@/proxy/proto/HeroArtifactProto";
import { ArtifactHistoryListP_HeroArtifact_S2C, HeroArtifactListP_HeroArtifact_S2C } from "@/proxy/proto/HeroArtifactProto";
import { mergeAmounts, multiply, toRewards } from "@/rules/costs";
import { ReformStep } from "@/rules/reform";
import { canBaptize, fitsStage, openSlots, SLOTS, toyLevelRow, toyStageRow, toyStep } from "@/rules/toys";
import { pick } from "../chance";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { claim, handbook } from "../hero/handbook";
import { ownHero } from "../hero/heroes";
import { changePieces, heldPieces, isExactPrice, pieceOf, takeMaterials } from "../hero/pieces";
import { changeToy, type Entry, isPlain, type Toy, toyRecord } from "../holdings/toy";
import { ChangeTracker } from "../ChangeTracker";
import type { Player } from "../Player";
import { randomInt } from "../random";
import { settle } from "../settle";
import { constant, row, rows } from "../tables";

const tracker = new ChangeTracker(
  ({ player }) => heldPieces(player, "toys").map((toy) => [toy.uuid, toyRecord(toy)]),
  (toy) => ({ ...toy, num: 0 }),
);

/** Changes a player's toys, and returns the records that differ. */
function change(player: Player, act: (toys: Toy[]) => void): Fill<HeroArtifact_GameDef_S2C>[] {
  const before = heldPieces(player, "toys");
  changePieces(player, "toys", act);
  const left = heldPieces(player, "toys");
  const gone = before.filter(({ uuid }) => !left.some((toy) => toy.uuid === uuid)).map((toy) => ({ ...toy, num: 0 }));
  return [...left.filter((toy) => !before.some((one) => isDeepStrictEqual(one, toy))), ...gone].map(toyRecord);
}

/** The same for one toy, whose record comes first. The toy may leave a stack or join one. */
function changeOne(player: Player, uuid: string | undefined, how: (toy: Toy, toys: Toy[]) => Partial<Toy>) {
  let changed = "";
  const heroArtifactList = change(player, (toys) => {
    const toy = pieceOf(toys, uuid);
    changed = changeToy(toys, toy, how(toy, toys)).uuid;
  });
  const isIt = (toy: { uuid?: string }): number => Number(toy.uuid === changed);
  return { heroArtifactList: heroArtifactList.sort((a, b) => isIt(b) - isIt(a)), uuid: changed };
}

const ownToy = (player: Player, uuid: string | undefined): Toy => pieceOf(heldPieces(player, "toys"), uuid);

/** The toy to transform, if this is its next step. */
function transforming(player: Player, uuid: string | undefined, step: ReformStep): Toy {
  const toy = ownToy(player, uuid);
  return toyStep(toy, rows) === step ? toy : refuse(ErrorCode.BadRequest);
}

/** Everything that a transformation has cost. */
function transformCosts({ code, level = 0, eaten = [] }: Toy): Triple[] {
  const levels = Array.from({ length: level }, (_, i) => toyLevelRow(code, i + 1, rows)?.costs ?? []);
  return mergeAmounts([...levels.flat(), ...eaten]);
}

/** The toy that a request names, if its entries can be rolled. */
function refined(toys: readonly Toy[], uuid: string | undefined): Toy {
  const toy = pieceOf(toys, uuid);
  return canBaptize(toy.code, rows) ? toy : refuse(ErrorCode.NotReached);
}

/** The slots that a request names, each of them once. */
function slotsOf(named: Iterable<{ lockSlotId?: number }> = []): number[] {
  const slots = Array.from(named, ({ lockSlotId = 0 }) => lockSlotId);
  return new Set(slots).size === slots.length ? slots : refuse(ErrorCode.BadRequest);
}

const STEPS = 20;

/** Draws an entry of a free group. */
function roll(taken: Set<number>): Entry {
  const free = rows(HeroArtifactBaptizeLO).all.filter((one) => !taken.has(one.attrGroup));
  const { code, attrGroup, attrRange } = pick(free, (one) => one.attrWeight);
  taken.add(attrGroup);
  const [, [low, high]] = pick(attrRange ?? [], ([weight]) => weight);
  return { attrCode: code, attrValue: Math.round(low + ((high - low) * randomInt(STEPS + 1)) / STEPS) };
}

/** Entries by slot, from 1; unset for a new toy. */
function entriesIn(entries: readonly (Entry | undefined)[]): Toy["entries"] {
  const filled = entries.flatMap((entry, i) => (entry ? [[i + 1, { ...entry, isLock: false }]] : []));
  return filled.length ? (Object.fromEntries(filled) as Toy["entries"]) : undefined;
}

/** Notes the toys that are new to a player. */
function addToHistory(player: Player): number[] {
  const { toysOwned } = handbook(player);
  const codes = heldPieces(player, "toys").map(({ code }) => code).filter((code) => !toysOwned.includes(code));
  const fresh = [...new Set(codes)];
  toysOwned.push(...fresh);
  return fresh;
}

export default family(
  "HeroArtifact",
  Feature.HeroArtifact,
  HeroArtifactProto,
  {
    GetHeroArtifactInfo(_message, session) {
      tracker.follow(session);
      addToHistory(session.player);
      const { toysOwned, toys } = handbook(session.player);
      const historyList = toysOwned.map((code) => ({ code, received: toys.includes(code) }));
      return { heroArtifactList: heldPieces(session.player, "toys").map(toyRecord), historyList };
    },

    GetHeroArtifactStarPoint({ code = 0 }, { player }) {
      const { toys, toysOwned } = handbook(player);
      claim(toys, toysOwned, code);
      return { history: { code, received: true } };
    },

    /** What the hero wore before goes back. */
    HeroArtifactPutOn({ uuid, heroUuid }, { player }) {
      const hero = ownHero(player, heroUuid);
      return {
        heroArtifactList: change(player, (toys) => {
          const toy = pieceOf(toys, uuid);
          if (toy.heroUuid === hero.uuid) return;
          const worn = toys.find((one) => one.heroUuid === hero.uuid);
          changeToy(toys, toy, { heroUuid: hero.uuid });
          if (worn) changeToy(toys, worn, { heroUuid: undefined });
        }),
      };
    },

    HeroArtifactPutDown({ uuid }, { player }) {
      return {
        heroArtifactList: change(player, (toys) => {
          const toy = pieceOf(toys, uuid);
          if (toy.heroUuid) changeToy(toys, toy, { heroUuid: undefined });
        }),
      };
    },

    /** A toy of a stack can't pay for its own rise. */
    HeroArtifactNewUpStar({ uuid }, { player }) {
      const toy = ownToy(player, uuid);
      const { code, num } = toy;
      const { nextCode, costs } = row(HeroArtifactLO, code);
      const copies = costs.filter(([, one]) => one === code).reduce((sum, [, , count]) => sum + count, 0);
      if (!nextCode) refuse(ErrorCode.Limit);
      if (isPlain(toy) && num <= copies) refuse(ErrorCode.LackItem);
      const { clientCost } = settle(player, costs);
      return { clientCost, ...changeOne(player, uuid, () => ({ code: nextCode })) };
    },

    UpGradeHeroArtifact({ uuid }, { player }) {
      const { code, level = 0 } = transforming(player, uuid, ReformStep.Level);
      const { clientCost } = settle(player, (toyLevelRow(code, level + 1, rows) ?? refuse(ErrorCode.Limit)).costs);
      const { heroArtifactList } = changeOne(player, uuid, () => ({ level: level + 1 }));
      return { clientCost, heroArtifactList };
    },

    /** Only unworn, unchanged toys can be used. */
    UpSectionHeroArtifact({ uuid, uuidInfos }, { player }) {
      const { code, sectionLevel = 0, eaten = [] } = transforming(player, uuid, ReformStep.Section);
      const { costs } = toyStageRow(code, sectionLevel + 1, rows)!;
      const { heroArtifactList } = changeOne(player, uuid, (toy, toys) => {
        const taken = takeMaterials(toys, toy, uuidInfos, isPlain);
        if (!isExactPrice(taken, costs ?? [], (one, asked) => fitsStage(asked, one.code, rows))) refuse(ErrorCode.BadRequest);
        const more = taken.map((one): Triple => [Entity.EEntityTypeHeroArtifact, one.code, one.num]);
        return { sectionLevel: sectionLevel + 1, eaten: mergeAmounts([...eaten, ...more]) };
      });
      return { heroArtifactList };
    },

    HeroArtifactRollbackPreview({ uuid }, { player }) {
      return { rewards: toRewards(transformCosts(ownToy(player, uuid))) };
    },

    HeroArtifactRollback({ uuid }, { player }) {
      const toy = ownToy(player, uuid);
      if (!toy.level || toy.heroUuid) refuse(ErrorCode.BadRequest);
      const settled = settle(player, constant<Triple[]>("HeroArtifactRollbackCosts"), transformCosts(toy));
      const { heroArtifactList } = changeOne(player, uuid, () => ({ level: 0, sectionLevel: 0, eaten: undefined }));
      return { ...settled, heroArtifactList };
    },

    /** Rolls all entries anew but those that are locked. */
    HeroArtifactBaptize({ uuid, slotLock }, { player }) {
      const { code, entries = {} } = refined(heldPieces(player, "toys"), uuid);
      const [locked, open] = [slotsOf(slotLock), openSlots(code, rows)];
      if (locked.length >= open || locked.some((slot) => !entries[slot])) refuse(ErrorCode.BadRequest);
      const { clientCost } = settle(player, [
        ...constant<Triple[]>("HeroArtifactBaptizeCost"),
        ...(locked.length ? multiply(constant<Triple[]>("HeroArtifactBaptizeLockCost"), locked.length) : []),
      ]);
      const taken = new Set(locked.map((slot) => row(HeroArtifactBaptizeLO, entries[slot]!.attrCode).attrGroup));
      const rolled = SLOTS.slice(0, open).map((slot) => {
        const isLock = locked.includes(slot);
        return [slot, { ...(isLock ? entries[slot] : roll(taken)), isLock }] as const;
      });
      const act = (toys: Toy[]): void => void changeToy(toys, pieceOf(toys, uuid), { entries: Object.fromEntries(rolled) });
      return { clientCost, heroArtifactList: change(player, act) };
    },

    HeroArtifactBaptizeReset({ uuid }, { player }) {
      return {
        heroArtifactList: change(player, (toys) => {
          const toy = pieceOf(toys, uuid);
          changeToy(toys, toy.entries ? toy : refuse(ErrorCode.BadRequest), { entries: undefined });
        }),
      };
    },

    /** Swaps entries; `slotExchange` names those for a toy with fewer slots. */
    HeroArtifactBaptizeExchange({ uuidLeft, uuidRight, slotExchange }, { player }) {
      const kept = slotsOf(slotExchange);
      return {
        heroArtifactList: change(player, (toys) => {
          const pair = [uuidLeft, uuidRight].map((uuid) => refined(toys, uuid)) as [Toy, Toy];
          if (pair[0] === pair[1] || !pair.some(({ entries }) => entries)) refuse(ErrorCode.BadRequest);
          const [less, more] = pair.sort((a, b) => openSlots(a.code, rows) - openSlots(b.code, rows));
          const [few, many] = [openSlots(less.code, rows), openSlots(more.code, rows)];
          if (kept.length !== (few === many ? 0 : few) || kept.some((slot) => slot < 1 || slot > many)) refuse(ErrorCode.BadRequest);
          const all = SLOTS.slice(0, many);
          const toLess = (few === many ? all : kept).map((slot) => more.entries?.[slot]);
          const toMore = all.map((slot) => less.entries?.[slot]);
          changeToy(toys, less, { entries: entriesIn(toLess) });
          changeToy(toys, more, { entries: entriesIn(toMore) });
        }),
      };
    },
  },
  {
    pushChanges(session) {
      const heroArtifactList = tracker.takeChanges(session);
      if (!heroArtifactList.length) return;
      session.push(HeroArtifactListP_HeroArtifact_S2C, { heroArtifactList });
      const codes = addToHistory(session.player);
      if (codes.length) session.push(ArtifactHistoryListP_HeroArtifact_S2C, { historyList: codes.map((code) => ({ code })) });
    },
  },
);
