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

const move = (player: Player, change: (fish: Fish) => Fish): void => changeHoldings(player, { fish: heldFish(player).map(change) });

/** The fish outside of any tank. */
const free = ({ heroUuid: _hero, pos: _pos, ...fish }: Fish): Fish => fish;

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
    const hero = ownHero(player, heroUuid).uuid;
    const fish = boxedFish(player).find((one) => one.uuid === uuid) ?? refuse(ErrorCode.Missing);
    const kind = kindOf(fish);
    if (pos < 1 || pos > slotsOf(tankLevel(player, hero), kind, rows)) refuse(ErrorCode.BadRequest);
    const before = fishIn(player, hero).find((one) => one.pos === pos && kindOf(one) === kind)?.uuid;
    move(player, (one) => (one.uuid === uuid ? { ...one, heroUuid: hero, pos } : one.uuid === before ? free(one) : one));
    return { fishTankClientInfo: tankRecord(player, hero) };
  },

  TakeOutFishTank({ heroUuid, uuid }, { player }) {
    const hero = ownHero(player, heroUuid).uuid;
    if (!fishIn(player, hero).some((fish) => fish.uuid === uuid)) refuse(ErrorCode.Missing);
    move(player, (one) => (one.uuid === uuid ? free(one) : one));
    return { fishTankClientInfo: tankRecord(player, hero) };
  },
});
