import { MagicalLO } from "@/config/equip";
import { ItemLO } from "@/config/item";
import type { Triple } from "@/config/table";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import * as MagicalProto from "@/proxy/proto/MagicalProto";
import { MagicalHistoryListP_Magical_S2C } from "@/proxy/proto/MagicalProto";
import { EPropType_Prop_Enum as ItemType } from "@/proxy/proto/PropProto";
import { mergeAmounts, toRewards } from "@/rules/costs";
import { ReformStep } from "@/rules/reform";
import {
  ENGRAVE_QUALITY, isUntrained, MAX_STAR, reformLevelRow, reformSectionRow, reformStarRow, reformStep,
} from "@/rules/treasures";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { handbook } from "../hero/handbook";
import { ownHero } from "../hero/heroes";
import { heldPieces } from "../hero/pieces";
import { breakThrough, feed, giveBack, ownTreasure, raise, reformCosts } from "../hero/treasures";
import { changeMagicals, type Magical, magicalRecord } from "../holdings/magical";
import { ChangeTracker } from "../ChangeTracker";
import type { Player } from "../Player";
import { settle } from "../settle";
import { constant, row, rows } from "../tables";

const heldBy = (player: Player): Magical[] => heldPieces(player, "magicals");

/** Highest star level of each treasure ever held. Materials, which have no entries, don't count. */
function historyOf(player: Player): { code: number; starLevel: number }[] {
  const { treasuresOwned } = handbook(player);
  for (const { code, entries, starLevel = 0 } of heldBy(player)) {
    if (entries) treasuresOwned[code] = Math.max(starLevel, treasuresOwned[code] ?? 0);
  }
  return Object.entries(treasuresOwned).map(([code, starLevel]) => ({ code: Number(code), starLevel }));
}

const tracker = new ChangeTracker(({ player }) => historyOf(player).map((record) => [record.code, record]));

/** Returns a treasure whose reform has this as its next step, or refuses. */
function treasureToReform(player: Player, uuid: string | undefined, step: ReformStep): Magical {
  const treasure = ownTreasure(heldBy(player), uuid);
  const { starLevel = 0 } = treasure;
  return starLevel >= MAX_STAR && reformStep(treasure, rows) === step ? treasure : refuse(ErrorCode.BadRequest);
}

/** Returns a treasure that is trained, but not reformed, or refuses. */
function trainedTreasure(player: Player, uuid: string | undefined): Magical {
  const treasure = ownTreasure(heldBy(player), uuid);
  return isUntrained(magicalRecord(treasure)) || treasure.reformLevel ? refuse(ErrorCode.BadRequest) : treasure;
}

const eatenTriples = (eaten: Magical[] = []): Triple[] => eaten.map(({ code, num }) => [Entity.EEntityTypeMagical, code, num]);
const previewOf = (refund: Triple[]) => ({ clientRewardPreview: { rewards: toRewards(mergeAmounts(refund)) } });

export default family(
  "Magical",
  Feature.Magical,
  MagicalProto,
  {
    GetMagicalInfo(_message, session) {
      const { player } = session;
      tracker.follow(session);
      return {
        magicalList: heldBy(player).map(magicalRecord),
        historyList: historyOf(player),
        pointList: Object.entries(handbook(player).treasures).map(([code, points]) => ({ code: Number(code), points })),
      };
    },

    /** What the hero wore before is free again. */
    PutOnMagical({ uuid, heroUuid }, { player }) {
      const hero = ownHero(player, heroUuid);
      return changeMagicals(player, (treasures) => {
        const treasure = ownTreasure(treasures, uuid);
        for (const worn of treasures) if (worn.heroUuid === hero.uuid) delete worn.heroUuid;
        treasure.heroUuid = hero.uuid;
      });
    },

    PutDownMagical: ({ uuid }, { player }) => changeMagicals(player, (treasures) => void delete ownTreasure(treasures, uuid).heroUuid),

    UpGradeMagical: ({ uuid, uuidInfo }, { player }) => changeMagicals(player, (treasures) => feed(treasures, uuid, uuidInfo)),

    UpStarMagical: ({ uuid, pos = 0, uuidInfo }, { player }) =>
      changeMagicals(player, (treasures) => raise(treasures, uuid, pos, uuidInfo)),

    /** Replaces the entry at this position and keeps its stars. */
    EngraveMagical({ uuid, itemCode = 0, pos = 0 }, { player }) {
      const { code, entries } = ownTreasure(heldBy(player), uuid);
      const { type, effect } = row(ItemLO, itemCode);
      const isSeal = (type as ItemType) === ItemType.EPropTypeMagicalEngrave;
      if (!isSeal || row(MagicalLO, code).color < ENGRAVE_QUALITY) refuse(ErrorCode.BadRequest);
      const { entry: id } = JSON.parse(effect) as { entry: number };
      if (!entries?.[pos - 1] || entries[pos - 1]!.id === id) refuse(ErrorCode.BadRequest);
      const { clientCost } = settle(player, [[Entity.EEntityTypeItem, itemCode, 1]]);
      const { magicalList } = changeMagicals(player, (treasures) => {
        ownTreasure(treasures, uuid).entries![pos - 1]!.id = id;
      });
      return { magicalList, clientCost };
    },

    RollbackMagicalPreview: ({ uuid }, { player }) => previewOf(eatenTriples(trainedTreasure(player, uuid).eaten)),

    RollbackMagical({ uuid }, { player }) {
      trainedTreasure(player, uuid);
      return changeMagicals(player, (treasures) => {
        const treasure = ownTreasure(treasures, uuid);
        giveBack(treasures, treasure.eaten);
        for (const entry of treasure.entries!) entry.level = 0;
        Object.assign(treasure, { level: 1, exp: 0, starLevel: 0, eaten: [] });
      });
    },

    ActivateMagicalHandbook({ code = 0, starLevel = 0 }, { player }) {
      const { treasures, treasuresOwned } = handbook(player);
      const points = treasures[code] ?? [];
      if (starLevel > (treasuresOwned[code] ?? -1) || points.includes(starLevel)) refuse(ErrorCode.BadRequest);
      treasures[code] = [...points, starLevel];
      return { pointInfo: { code, points: treasures[code] } };
    },

    UpGradeReformMagical({ uuid }, { player }) {
      const { code, reformLevel = 0 } = treasureToReform(player, uuid, ReformStep.Level);
      const { clientCost } = settle(player, (reformLevelRow(code, reformLevel + 1, rows) ?? refuse(ErrorCode.Limit)).costs);
      const { magicalList } = changeMagicals(player, (treasures) => {
        ownTreasure(treasures, uuid).reformLevel = reformLevel + 1;
      });
      return { magicalList, clientCost };
    },

    UpSectionReformMagical({ uuid, uuidInfos }, { player }) {
      const { code, reformSection = 0 } = treasureToReform(player, uuid, ReformStep.Section);
      const next = reformSectionRow(code, reformSection + 1, rows)!;
      return changeMagicals(player, (treasures) => breakThrough(treasures, ownTreasure(treasures, uuid), next, uuidInfos));
    },

    UpstarReformMagical({ uuid }, { player }) {
      const { reformStar = 0 } = treasureToReform(player, uuid, ReformStep.Star);
      const { clientCost } = settle(player, reformStarRow(reformStar + 1, rows)!.costs);
      const { magicalList } = changeMagicals(player, (treasures) => {
        ownTreasure(treasures, uuid).reformStar = reformStar + 1;
      });
      return { magicalList, clientCost };
    },

    RollbackMagicalReformPreview({ uuid }, { player }) {
      const treasure = ownTreasure(heldBy(player), uuid);
      return previewOf([...reformCosts(treasure), ...eatenTriples(treasure.eatenByReform)]);
    },

    RollbackMagicalReform({ uuid }, { player }) {
      const treasure = ownTreasure(heldBy(player), uuid);
      if (!treasure.reformLevel || treasure.heroUuid) refuse(ErrorCode.BadRequest);
      const price = constant<Triple[]>("MagicalReformRollBackCosts");
      const { clientCost, clientReward } = settle(player, price, reformCosts(treasure));
      const changes = changeMagicals(player, (treasures) => {
        giveBack(treasures, treasure.eatenByReform);
        Object.assign(ownTreasure(treasures, uuid), { reformLevel: 0, reformSection: 0, reformStar: 0, eatenByReform: [] });
      });
      const { magicals } = changes.clientReward;
      return { clientCost, clientReward: { ...clientReward, magicals }, magical: changes.magicalList[0] };
    },
  },
  {
    pushChanges(session) {
      const historyList = tracker.takeChanges(session);
      if (historyList.length) session.push(MagicalHistoryListP_Magical_S2C, { historyList });
    },
  },
);
