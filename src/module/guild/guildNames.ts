import { GuildRandomNameLO } from "@/config/guild";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { i18n } from "@/extension/language/i18n";
import { RandomUtils } from "@/extension/utils/RandomUtils";

const DEFAULT_NAME_LENGTH = 7;

export const nameLength = (): number => ConfigMgr.getConstJson<number>("GuildNameWordCoutLimit") ?? DEFAULT_NAME_LENGTH;
export const noticeLength = (): number => ConfigMgr.getConstJson<number>("GuildNoticeWordCoutLimit") ?? Infinity;

/** An adjective and a noun. */
export function randomGuildName(): string {
  const { rows } = GuildRandomNameLO;
  const adjective = i18n(RandomUtils.getRandomWord(rows.map((row) => row.adjective)));
  const noun = i18n(RandomUtils.getRandomWord(rows.map((row) => row.noun)));
  const isChinese = /\p{Script=Han}/u.test(adjective);
  return isChinese ? adjective + noun : `${adjective} ${noun}`;
}
