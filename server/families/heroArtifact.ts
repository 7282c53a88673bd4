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

/** The records of toys that are new, different or gone. */
function changedRecords(before: Toy[], after: Toy[]): Fill<HeroArtifact_GameDef_S2C>[] {
  const changed = after.filter((toy) => !before.some((old) => isDeepStrictEqual(old, toy)));
  const gone = before.filter(({ uuid }) => !after.some((toy) => toy.uuid === uuid)).map((toy) => ({ ...toy, num: 0 }));
  return [...changed, ...gone].map(toyRecord);
}

/** Changes a player's toys, and returns the records that differ. */
function changeToys(player: Player, act: (toys: Toy[]) => void): Fill<HeroArtifact_GameDef_S2C>[] {
  const before = heldPieces(player, "toys");
  changePieces(player, "toys", act);
  return changedRecords(before, heldPieces(player, "toys"));
}

/** The same for one toy, whose record comes first. The toy may leave a stack or join one. */
function changeOneToy(player: Player, uuid: string | undefined, changeOf: (toy: Toy, toys: Toy[]) => Partial<Toy>) {
  const before = heldPieces(player, "toys");
  const changed = changePieces(player, "toys", (toys) => {
    const toy = pieceOf(toys, uuid);
    return changeToy(toys, toy, changeOf(toy, toys)).uuid;
  });
  const records = changedRecords(before, heldPieces(player, "toys"));
  const heroArtifactList = records.sort((a, b) => Number(b.uuid === changed) - Number(a.uuid === changed));
  return { heroArtifactList, uuid: changed };
}

const ownToy = (player: Player, uuid: string | undefined): Toy => pieceOf(heldPieces(player, "toys"), uuid);

/** Returns a toy whose transformation has this as its next step, or refuses. */
function toyToTransform(player: Player, uuid: string | undefined, step: ReformStep): Toy {
  const toy = ownToy(player, uuid);
  return toyStep(toy, rows) === step ? toy : refuse(ErrorCode.BadRequest);
}

/** Everything that a transformation has cost. */
function transformCosts({ code, level = 0, eaten = [] }: Toy): Triple[] {
  const levelCosts = Array.from({ length: level }, (_, index) => toyLevelRow(code, index + 1, rows)?.costs ?? []);
  return mergeAmounts([...levelCosts.flat(), ...eaten]);
}

/** The toy that a request names, if its entries can be rolled. */
function toyWithEntries(toys: readonly Toy[], uuid: string | undefined): Toy {
  const toy = pieceOf(toys, uuid);
  return canBaptize(toy.code, rows) ? toy : refuse(ErrorCode.NotReached);
}

/** The slots that a request names, each of them once. */
function slotsOf(entries: Iterable<{ lockSlotId?: number }> = []): number[] {
  const slots = Array.from(entries, ({ lockSlotId = 0 }) => lockSlotId);
  return new Set(slots).size === slots.length ? slots : refuse(ErrorCode.BadRequest);
}

/** A value lies on one of so many steps between the ends of its range. */
const STEPS = 20;

/** Draws an entry of a group that isn't used yet, and marks the group as used. */
function rollEntry(usedGroups: Set<number>): Entry {
  const choices = rows(HeroArtifactBaptizeLO).all.filter(({ attrGroup }) => !usedGroups.has(attrGroup));
  const { code, attrGroup, attrRange } = pick(choices, ({ attrWeight }) => attrWeight);
  usedGroups.add(attrGroup);
  const [_weight, [min, max]] = pick(attrRange ?? [], ([weight]) => weight);
  return { attrCode: code, attrValue: Math.round(min + ((max - min) * randomInt(STEPS + 1)) / STEPS) };
}

/** Entries by slot, from 1; unset for a new toy. */
function entriesIn(entries: readonly (Entry | undefined)[]): Toy["entries"] {
  const filled = entries.flatMap((entry, index) => (entry ? [[index + 1, { ...entry, isLock: false }]] : []));
  return filled.length ? (Object.fromEntries(filled) as Toy["entries"]) : undefined;
}

/** Adds the toys that are new to a player to the handbook, and returns them. */
function addToHistory(player: Player): number[] {
  const { toysOwned } = handbook(player);
  const codes = heldPieces(player, "toys").map(({ code }) => code);
  const newCodes = [...new Set(codes)].filter((code) => !toysOwned.includes(code));
  toysOwned.push(...newCodes);
  return newCodes;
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
        heroArtifactList: changeToys(player, (toys) => {
          const toy = pieceOf(toys, uuid);
          if (toy.heroUuid === hero.uuid) return;
          const formerToy = toys.find((worn) => worn.heroUuid === hero.uuid);
          changeToy(toys, toy, { heroUuid: hero.uuid });
          if (formerToy) changeToy(toys, formerToy, { heroUuid: undefined });
        }),
      };
    },

    HeroArtifactPutDown({ uuid }, { player }) {
      return {
        heroArtifactList: changeToys(player, (toys) => {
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
      if (!nextCode) refuse(ErrorCode.Limit);
      let neededCopies = 0;
      for (const [_type, costCode, count] of costs) if (costCode === code) neededCopies += count;
      if (isPlain(toy) && num <= neededCopies) refuse(ErrorCode.LackItem);
      const { clientCost } = settle(player, costs);
      return { clientCost, ...changeOneToy(player, uuid, () => ({ code: nextCode })) };
    },

    UpGradeHeroArtifact({ uuid }, { player }) {
      const { code, level = 0 } = toyToTransform(player, uuid, ReformStep.Level);
      const { clientCost } = settle(player, (toyLevelRow(code, level + 1, rows) ?? refuse(ErrorCode.Limit)).costs);
      const { heroArtifactList } = changeOneToy(player, uuid, () => ({ level: level + 1 }));
      return { clientCost, heroArtifactList };
    },

    /** Only unworn, unchanged toys can be used. */
    UpSectionHeroArtifact({ uuid, uuidInfos }, { player }) {
      const { code, sectionLevel = 0, eaten = [] } = toyToTransform(player, uuid, ReformStep.Section);
      const { costs } = toyStageRow(code, sectionLevel + 1, rows)!;
      const { heroArtifactList } = changeOneToy(player, uuid, (toy, toys) => {
        const materials = takeMaterials(toys, toy, uuidInfos, isPlain);
        const isPaid = isExactPrice(materials, costs ?? [], (material, stageCosts) => fitsStage(stageCosts, material.code, rows));
        if (!isPaid) refuse(ErrorCode.BadRequest);
        const newlyEaten = materials.map((material): Triple => [Entity.EEntityTypeHeroArtifact, material.code, material.num]);
        return { sectionLevel: sectionLevel + 1, eaten: mergeAmounts([...eaten, ...newlyEaten]) };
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
      const { heroArtifactList } = changeOneToy(player, uuid, () => ({ level: 0, sectionLevel: 0, eaten: undefined }));
      return { ...settled, heroArtifactList };
    },

    /** Rolls all entries anew but those that are locked. */
    HeroArtifactBaptize({ uuid, slotLock }, { player }) {
      const { code, entries = {} } = toyWithEntries(heldPieces(player, "toys"), uuid);
      const lockedSlots = slotsOf(slotLock);
      const slotCount = openSlots(code, rows);
      if (lockedSlots.length >= slotCount || lockedSlots.some((slot) => !entries[slot])) refuse(ErrorCode.BadRequest);
      const { clientCost } = settle(player, [
        ...constant<Triple[]>("HeroArtifactBaptizeCost"),
        ...(lockedSlots.length ? multiply(constant<Triple[]>("HeroArtifactBaptizeLockCost"), lockedSlots.length) : []),
      ]);
      const usedGroups = new Set(lockedSlots.map((slot) => row(HeroArtifactBaptizeLO, entries[slot]!.attrCode).attrGroup));
      const newEntries: Record<number, Entry> = {};
      for (const slot of SLOTS.slice(0, slotCount)) {
        const isLock = lockedSlots.includes(slot);
        newEntries[slot] = { ...(isLock ? entries[slot] : rollEntry(usedGroups)), isLock };
      }
      const heroArtifactList = changeToys(player, (toys) => {
        changeToy(toys, pieceOf(toys, uuid), { entries: newEntries });
      });
      return { clientCost, heroArtifactList };
    },

    HeroArtifactBaptizeReset({ uuid }, { player }) {
      return {
        heroArtifactList: changeToys(player, (toys) => {
          const toy = pieceOf(toys, uuid);
          if (!toy.entries) refuse(ErrorCode.BadRequest);
          changeToy(toys, toy, { entries: undefined });
        }),
      };
    },

    /** Swaps entries; `slotExchange` names those for a toy with fewer slots. */
    HeroArtifactBaptizeExchange({ uuidLeft, uuidRight, slotExchange }, { player }) {
      const chosenSlots = slotsOf(slotExchange);
      const exchanged: Toy[] = [];
      return {
        heroArtifactList: changeToys(player, (toys) => {
          const pair = [uuidLeft, uuidRight].map((uuid) => toyWithEntries(toys, uuid)) as [Toy, Toy];
          if (pair[0] === pair[1] || !pair.some(({ entries }) => entries)) refuse(ErrorCode.BadRequest);
          const [smaller, larger] = pair.sort((a, b) => openSlots(a.code, rows) - openSlots(b.code, rows));
          const smallerSlots = SLOTS.slice(0, openSlots(smaller.code, rows));
          const largerSlots = SLOTS.slice(0, openSlots(larger.code, rows));
          const hasChoice = smallerSlots.length < largerSlots.length;
          if (chosenSlots.length !== (hasChoice ? smallerSlots.length : 0)) refuse(ErrorCode.BadRequest);
          if (chosenSlots.some((slot) => !largerSlots.includes(slot))) refuse(ErrorCode.BadRequest);
          const givenSlots = hasChoice ? chosenSlots : largerSlots;
          const forSmaller = givenSlots.map((slot) => larger.entries?.[slot]);
          const forLarger = largerSlots.map((slot) => smaller.entries?.[slot]);
          exchanged.push(changeToy(toys, smaller, { entries: entriesIn(forSmaller) }));
          exchanged.push(changeToy(toys, larger, { entries: entriesIn(forLarger) }));
          // A stack that one has left and the other has joined is the same as before.
        }).concat(exchanged.map(toyRecord)),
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
