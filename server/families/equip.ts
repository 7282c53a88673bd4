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
function levelCosts(code: number, from: number, to: number): Triple[] {
  const costs: Triple[] = [];
  for (let level = from + 1; level <= to; level++) costs.push(...(levelRow(code, level, rows)?.costs ?? []));
  return mergeAmounts(costs);
}

/** Everything paid for pieces. */
function totalCosts(pieces: readonly Piece[]): Triple[] {
  const costs: Triple[] = [];
  for (const { code, level, sectionLevel } of pieces) {
    costs.push(...levelCosts(code, 0, level));
    for (let section = 1; section <= sectionLevel; section++) costs.push(...(sectionRow(code, section, rows)?.costs ?? []));
  }
  return mergeAmounts(costs);
}

const preview = (pieces: readonly Piece[]) => ({
  rewardPreview: { rewards: toRewards(totalCosts(pieces)) },
});

const capOf = (player: Player, piece: Piece): number => levelCap(piece, ownHero(player, piece.heroUuid).level, rows);

/** Makes pieces new again, and gives back what they have cost. */
function rollBack(player: Player, pieces: readonly Piece[]) {
  const refund = totalCosts(pieces);
  if (!refund.length) refuse(ErrorCode.BadRequest);
  const { clientReward } = settle(player, [], refund);
  return { clientReward, equipList: savePieces(player, pieces.map((piece) => ({ ...piece, ...NEW }))) };
}

/** Saves the growth of pieces, and returns them. */
function savePieces(player: Player, pieces: Piece[]): Piece[] {
  for (const piece of pieces) growEquip(player, piece, { level: piece.level, sectionLevel: piece.sectionLevel });
  return pieces;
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
      return { clientCost, equipList: savePieces(player, [{ ...piece, level }]) };
    },

    EquipUpSection({ uuid }, { player }) {
      const piece = ownPiece(player, uuid);
      if (!isAtSectionEnd(piece, rows)) refuse(ErrorCode.NotReached);
      const sectionLevel = piece.sectionLevel + 1;
      const { clientCost } = settle(player, sectionRow(piece.code, sectionLevel, rows)!.costs);
      return { clientCost, equipList: savePieces(player, [{ ...piece, sectionLevel }]) };
    },

    EquipOneKeyUpGrade({ heroUuid }, { player }) {
      const { level } = ownHero(player, heroUuid);
      const { pieces, costs } = upgradeAll(piecesOf(player, heroUuid), level, (cost) => canPay(player, cost), rows);
      if (!costs.length) refuse(ErrorCode.Limit);
      const { clientCost } = settle(player, costs);
      return { clientCost, equipList: savePieces(player, pieces) };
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
