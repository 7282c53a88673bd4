import type { Triple } from "@/config/table";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import * as EquipProto from "@/proxy/proto/EquipProto";
import { EquipInfoP_Equip_S2C } from "@/proxy/proto/EquipProto";
import { mergeAmounts, toRewards } from "@/rules/costs";
import { isAtSectionEnd, levelCap, levelRow, sectionRow, upgradeAll } from "@/rules/equipGrowth";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { equipsOf, growEquip, NEW, type Piece } from "../hero/equips";
import { ownHero } from "../hero/heroes";
import { ChangeTracker } from "../ChangeTracker";
import type { Player } from "../Player";
import { canPay, settle } from "../settle";
import { rows } from "../tables";

const ownPiece = (player: Player, uuid: string | undefined): Piece =>
  equipsOf(player).find((piece) => piece.uuid === uuid) ?? refuse(ErrorCode.Missing);

const piecesOf = (player: Player, heroUuid: string | undefined): Piece[] => {
  const { uuid } = ownHero(player, heroUuid);
  return equipsOf(player).filter((piece) => piece.heroUuid === uuid);
};

/** Cost from one level to another. */
const levelCosts = (code: number, from: number, to: number): Triple[] =>
  mergeAmounts(Array.from({ length: to - from }, (_, i) => levelRow(code, from + i + 1, rows)?.costs ?? []).flat());

/** Everything paid for pieces. */
const spent = (pieces: readonly Piece[]): Triple[] =>
  mergeAmounts(
    pieces.flatMap(({ code, level, sectionLevel }) => [
      ...levelCosts(code, 0, level),
      ...Array.from({ length: sectionLevel }, (_, i) => sectionRow(code, i + 1, rows)?.costs ?? []).flat(),
    ]),
  );

const preview = (pieces: readonly Piece[]) => ({
  rewardPreview: { rewards: toRewards(spent(pieces)) },
});

const capOf = (player: Player, piece: Piece): number => levelCap(piece, ownHero(player, piece.heroUuid).level, rows);

function rollBack(player: Player, pieces: readonly Piece[]) {
  const back = spent(pieces);
  if (!back.length) refuse(ErrorCode.BadRequest);
  const { clientReward } = settle(player, [], back);
  return { clientReward, equipList: grown(player, pieces, NEW) };
}

function grown(player: Player, pieces: readonly Piece[], change: Partial<Piece>): Piece[] {
  return pieces.map((piece) => {
    const now = { ...piece, ...change };
    growEquip(player, piece, { level: now.level, sectionLevel: now.sectionLevel });
    return now;
  });
}

const tracker = new ChangeTracker(({ player }) => equipsOf(player).map((piece) => [piece.uuid, piece]));

export default family(
  "Equip",
  Feature.Equip,
  EquipProto,
  {
    GetEquipInfo(_message, session) {
      tracker.follow(session);
      return { equipList: equipsOf(session.player) };
    },

    EquipUpGrade({ uuid, num = 1 }, { player }) {
      const piece = ownPiece(player, uuid);
      const level = piece.level + num;
      if (num < 1) refuse(ErrorCode.BadRequest);
      if (level > capOf(player, piece)) refuse(ErrorCode.Limit);
      const { clientCost } = settle(player, levelCosts(piece.code, piece.level, level));
      return { clientCost, equipList: grown(player, [piece], { level }) };
    },

    EquipUpSection({ uuid }, { player }) {
      const piece = ownPiece(player, uuid);
      if (!isAtSectionEnd(piece, rows)) refuse(ErrorCode.NotReached);
      const sectionLevel = piece.sectionLevel + 1;
      const { clientCost } = settle(player, sectionRow(piece.code, sectionLevel, rows)!.costs);
      return { clientCost, equipList: grown(player, [piece], { sectionLevel }) };
    },

    EquipOneKeyUpGrade({ heroUuid }, { player }) {
      const { level } = ownHero(player, heroUuid);
      const { pieces, costs } = upgradeAll(piecesOf(player, heroUuid), level, (all) => canPay(player, all), rows);
      if (!costs.length) refuse(ErrorCode.Limit);
      const { clientCost } = settle(player, costs);
      return { clientCost, equipList: grown(player, pieces, {}) };
    },

    RollBackEquipPreview: ({ uuid }, { player }) => preview([ownPiece(player, uuid)]),
    RollBackEquip: ({ uuid }, { player }) => rollBack(player, [ownPiece(player, uuid)]),
    OneKeyRollBackEquipPreview: ({ heroUuid }, { player }) => preview(piecesOf(player, heroUuid)),
    OneKeyRollBackEquip: ({ heroUuid }, { player }) => rollBack(player, piecesOf(player, heroUuid)),
  },
  {
    /** New heroes come with new pieces. */
    pushChanges(session) {
      const equipList = tracker.takeChanges(session);
      if (equipList.length) session.push(EquipInfoP_Equip_S2C, { equipList });
    },
  },
);
