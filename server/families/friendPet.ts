import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { FriendPetMailStatus_Friend_Enum as Status, FriendPetMailType_Friend_Enum as Letter } from "@/proxy/proto/FriendProto";
import * as FriendPetProto from "@/proxy/proto/FriendPetProto";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { spendPower } from "../friend/friends";
import { powerOf } from "../hero/heroes";
import { deleteLetters, letterInfo, lettersOf, sendPetMail } from "../home/petMails";
import { capture, hasPets, identityOf, masterOf, petInfo, petSlots, petsOf, rebel, setFree } from "../home/pets";
import { baseInfo } from "../profile";
import { constant } from "../tables";

/** Error code for too many pets. */
const NO_SLOT = 80301;
const OFFERED = 8;

export default family("FriendPet", Feature.FriendPet, FriendPetProto, {
  GetFriendPetInfo: (_message, { player, world }) => petInfo(player, world),

  /** Players about as strong as this one, friends or not. */
  SelectPetList(_message, { player, world }) {
    const others = world.players.filter(
      (other) => other !== player && other.serverId === player.serverId && masterOf(other, world) !== player && hasPets(other, world),
    );
    const powerGaps = new Map(others.map((other) => [other, Math.abs(powerOf(other) - powerOf(player))]));
    const closest = others.sort((a, b) => powerGaps.get(a)! - powerGaps.get(b)!).slice(0, OFFERED);
    return { selectList: closest.map((other) => ({ baseInfo: baseInfo(other, world), identity: identityOf(other, world) })) };
  },

  CatchPet({ playerId = 0 }, { player, world }) {
    const prey = world.findPlayer(playerId);
    if (prey === player || masterOf(prey, world) === player) refuse(ErrorCode.BadRequest);
    if (!hasPets(prey, world)) refuse(ErrorCode.Locked);
    if (petsOf(player, world).length >= petSlots(player)) refuse(NO_SLOT);
    spendPower(player, world, constant("FriendPetCatchPower"));
    return { playerId, ...capture(player, prey, world), clientCost: {} };
  },

  Rebel(_message, { player, world }) {
    const master = masterOf(player, world) ?? refuse(ErrorCode.Missing);
    spendPower(player, world, constant("FriendPetCatchPower"));
    return { ...rebel(player, master, world), clientCost: {} };
  },

  ReleasePet({ playerId }, { player, world }) {
    const pet = petsOf(player, world).find((candidate) => candidate.playerId === playerId) ?? refuse(ErrorCode.Missing);
    setFree(pet, world);
    sendPetMail(world, pet, { type: Letter.Release, pet, master: player });
  },

  GetPetMailList: (_message, { player, world }) => ({ mailList: lettersOf(player, world).map((letter) => letterInfo(letter, world)) }),

  ReadPetMail({ uuid }, { player, world }) {
    const letters = lettersOf(player, world).filter((letter) => !uuid || letter.uuid === uuid);
    for (const letter of letters) letter.status = Status.Read;
    return { mail: uuid && letters[0] ? letterInfo(letters[0], world) : undefined };
  },

  DelPetMail({ uuid }, { player, world }) {
    const delList = lettersOf(player, world).filter((letter) => !uuid || letter.uuid === uuid).map((letter) => letter.uuid);
    deleteLetters(player, delList);
    return { delList };
  },
}, {
  // The mailbox belongs to the home, which unlocks long before pets.
  locks: { GetPetMailList: Feature.FriendHome, ReadPetMail: Feature.FriendHome, DelPetMail: Feature.FriendHome },
});
