import { FriendPetMailLO } from "@/config/friend";
import { TimerManager } from "@/core/manager/TimerManager";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { escapeRichText } from "@/engine/richText";
import { State } from "@/extension/basecore/state";
import { i18n } from "@/extension/language/i18n";
import { EBattleResult_Battle_Enum as Result } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { MailEntityInfo_FriendPet_S2C as Party, PetMailInfo_FriendPet_S2C as Letter } from "@/proxy/proto/FriendPetProto";
import type { BaseInfo_GameDef_S2C, Hero_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { PlayerModule } from "../player/PlayerModule";
import { RecordWatchIdentity as Role } from "./FriendPetEnum";

/** Cached rows in the player's language, by type and result. */
const texts = new State(() => new Map<string, FriendPetMailLO | undefined>());

/** Returns the texts of a letter's type and result, with one for each role. */
function rowOf(type: number, result: Result): FriendPetMailLO | undefined {
  const key = `${type}/${result}`;
  const rows = FriendPetMailLO.rows;
  if (!texts.value.has(key)) texts.value.set(key, rows.find((row) => row.type === type && row.result === result));
  return texts.value.get(key);
}

/** A letter's field with the player of each role. */
const PARTIES = { [Role.Pet]: "pet", [Role.Master]: "master", [Role.OtherMaster]: "otherMaster" } as const;
type PartyRole = keyof typeof PARTIES;

/** Place for a name in a text, such as "${0}". */
const PLACEHOLDER = /\$\{(\d)\}/g;

export const FriendPetUtil = {
  /** Whether a player has come far enough to be caught. */
  isFriendPetOpen: ({ baseInfo }: { baseInfo?: BaseInfo_GameDef_S2C; heroList?: Iterable<Hero_GameDef_S2C> }): boolean =>
    UnlockMgr.Ins.checkPass(Feature.FriendPet, false, { sectionId: baseInfo?.riskLayer ?? 0 }).allow,

  /** Returns the player's role in a letter. */
  getMailIdentity(letter: Letter): Role {
    const roles = [Role.Pet, Role.Master, Role.OtherMaster] as const;
    return roles.find((role) => letter[PARTIES[role]]?.playerId === PlayerModule.Ins.playerId) ?? Role.None;
  },

  /** Returns the role of the other player in a letter. */
  getMailShowPlayerType(letter: Letter): PartyRole | undefined {
    const otherRole = FriendPetUtil.getMailIdentity(letter) === Role.Master ? Role.Pet : Role.Master;
    return letter[PARTIES[otherRole]] ? otherRole : undefined;
  },

  /** Returns the data of a letter's player; none until the letter has been read. */
  getMailShowPlayerInfo(letter: Letter, role: PartyRole | undefined): { info: Party } | undefined {
    const info = role && letter[PARTIES[role]];
    return info?.baseInfo && { info };
  },

  getMailTxt(type: number, result: Result, role: Role): { title: string; desc: string } | undefined {
    const row = rowOf(type, result === Result.EBattleResultWin ? result : Result.EBattleResultLose);
    if (!row) return undefined;
    const descs: Partial<Record<Role, string>> = { [Role.Master]: row.desc2, [Role.OtherMaster]: row.desc3 };
    return { title: i18n(row.title), desc: i18n(descs[role] || row.desc1) };
  },

  /** Fills names into a text. Returns rich text with `highlight`, otherwise plain text. The number has no effect. */
  decorateTips(text: string, _from: number, pet = "", master = "", other = "", highlight?: string, colour = "ffffff"): string {
    const names = [pet, master, other];
    const nameAt = (index: string): string => names[Number(index)] ?? "";
    if (!highlight) return text.replace(/<[^>]*>/g, "").replace(PLACEHOLDER, (_, index: string) => nameAt(index));
    const filled = text.replace(PLACEHOLDER, (_, index: string) => `<color=#${highlight}>${escapeRichText(nameAt(index))}</color>`);
    return `<color=#${colour}>${filled}</color>`;
  },

  getMailSurplusTimeTxt: ({ expireTime = 0 }: { expireTime?: number }): string =>
    `${i18n("剩余")} ${TimerManager.Ins.getFormatBySecond2(Math.max(expireTime - TimerManager.Ins.getServerTime(), 0))}`,

  clearCache: (): void => texts.value.clear(),
};
