import { FishingBoxUpgradeLO } from "@/config/fishing";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import * as FishTankProto from "@/proxy/proto/FishTankProto";
import { slotsOf } from "@/rules/fishTank";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { boxedFish } from "../fishing/box";
import { fishIn, kindOf, tankLevel, tankLevels, tankRecord } from "../fishing/tanks";
import { ownHero } from "../hero/heroes";
import { type Fish, heldFish } from "../holdings/fish";
import { changeHoldings, type Player } from "../Player";
import { settle } from "../settle";
import { row, rows } from "../tables";

/** Replaces one of the player's fish. */
const changeFish = (player: Player, changed: Fish): void =>
  changeHoldings(player, { fish: heldFish(player).map((fish) => (fish.uuid === changed.uuid ? changed : fish)) });

/** Puts a fish back into the box. */
const takeOut = (player: Player, { heroUuid: _hero, pos: _pos, ...fish }: Fish): void => changeFish(player, fish);

export default family("FishTank", Feature.FishTank, FishTankProto, {
  GetFishTankClientInfo: (_message, { player }) => ({
    fishTankClientInfo: player.holdings.heroes.map(({ uuid }) => tankRecord(player, uuid)),
  }),

  FishTankUpGrade({ heroUuid }, { player }) {
    const { uuid } = ownHero(player, heroUuid);
    const { nextLevel, costs, rewards } = row(FishingBoxUpgradeLO, tankLevel(player, uuid));
    if (!nextLevel) refuse(ErrorCode.Limit);
    const settled = settle(player, costs.triples, rewards.triples);
    tankLevels(player).levels[uuid] = nextLevel;
    return { ...settled, fishTankClientInfo: tankRecord(player, uuid) };
  },

  /** The slot's former fish goes back to the box. */
  PutInFishTank({ heroUuid, uuid, pos = 0 }, { player }) {
    const ownerUuid = ownHero(player, heroUuid).uuid;
    const fish = boxedFish(player).find((boxed) => boxed.uuid === uuid) ?? refuse(ErrorCode.Missing);
    const kind = kindOf(fish);
    if (pos < 1 || pos > slotsOf(tankLevel(player, ownerUuid), kind, rows)) refuse(ErrorCode.BadRequest);
    const formerFish = fishIn(player, ownerUuid).find((inside) => inside.pos === pos && kindOf(inside) === kind);
    if (formerFish) takeOut(player, formerFish);
    changeFish(player, { ...fish, heroUuid: ownerUuid, pos });
    return { fishTankClientInfo: tankRecord(player, ownerUuid) };
  },

  TakeOutFishTank({ heroUuid, uuid }, { player }) {
    const ownerUuid = ownHero(player, heroUuid).uuid;
    const fish = fishIn(player, ownerUuid).find((candidate) => candidate.uuid === uuid) ?? refuse(ErrorCode.Missing);
    takeOut(player, fish);
    return { fishTankClientInfo: tankRecord(player, ownerUuid) };
  },
});
