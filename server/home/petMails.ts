import type { Fill } from "@/extension/socket/fields";
import type { EBattleResult_Battle_Enum as Result } from "@/proxy/proto/BattleProto";
import { FriendPetMailStatus_Friend_Enum as Status, type FriendPetMailType_Friend_Enum as Kind } from "@/proxy/proto/FriendProto";
import { type MailEntityInfo_FriendPet_S2C, NewMailP_FriendPet_S2C, type PetMailInfo_FriendPet_S2C } from "@/proxy/proto/FriendPetProto";
import { WEEK } from "@/rules/serverZone";
import { lineUp } from "../hero/lineUps";
import type { Player } from "../Player";
import { baseInfo } from "../profile";
import { randomUUID } from "../random";
import { records } from "../records";
import { constant } from "../tables";
import type { World } from "../World";

/** An event between a player, a master and pets. */
interface Letter {
  uuid: string;
  type: Kind;
  status: Status;
  result?: Result;
  pet: number;
  master: number;
  otherMaster?: number;
  sendTime: number;
  battleUuid?: string;
}

const recordOf = records("FriendPetMail", () => ({ letters: [] as Letter[] }));

export const lettersOf = (player: Player, world: World): Letter[] => {
  const state = recordOf(player);
  state.letters = state.letters.filter(({ sendTime }) => sendTime + WEEK > world.now);
  return state.letters;
};

export const deleteLetters = (player: Player, uuids: readonly string[]): void => {
  recordOf(player).letters = recordOf(player).letters.filter(({ uuid }) => !uuids.includes(uuid));
};

type Parties = Record<"pet" | "master", Player> & { otherMaster?: Player };

export function sendPetMail(
  world: World, to: Player, { pet, master, otherMaster, ...letter }: Parties & Pick<Letter, "type" | "result" | "battleUuid">,
): void {
  if (world.isResident(to)) return;
  const parties = { pet: pet.playerId, master: master.playerId, otherMaster: otherMaster?.playerId };
  const sent = { uuid: randomUUID(), status: Status.Unread, sendTime: world.now, ...parties, ...letter };
  recordOf(to).letters = [...lettersOf(to, world), sent].slice(-constant("FriendPetMailCount"));
  world.push(to, NewMailP_FriendPet_S2C, {});
}

/** A letter for clients. Once it's read, it has the heroes of everybody involved. */
export function letterInfo(letter: Letter, world: World): Fill<PetMailInfo_FriendPet_S2C> {
  const { pet, master, otherMaster, ...fields } = letter;
  const party = (id: number | undefined): Fill<MailEntityInfo_FriendPet_S2C> | undefined => {
    const player = world.playerOf(id);
    if (!player) return undefined;
    const { playerId, name } = player;
    if (!letter.status) return { playerId, name };
    const heroList = lineUp(player).map(({ pos, code, level }) => ({ pos, code, level }));
    return { playerId, name, baseInfo: baseInfo(player, world), heroList };
  };
  return { ...fields, pet: party(pet), master: party(master), otherMaster: party(otherMaster), expireTime: letter.sendTime + WEEK };
}
