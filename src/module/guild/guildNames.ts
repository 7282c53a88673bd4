import { GuildRandomNameLO } from "@/config/guild";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { i18n } from "@/extension/language/i18n";
import { RandomUtils } from "@/extension/utils/RandomUtils";

const LENGTH = 7;

export const nameLength = (): number => ConfigMgr.getConstJson<number>("GuildNameWordCoutLimit") ?? LENGTH;
export const noticeLength = (): number => ConfigMgr.getConstJson<number>("GuildNoticeWordCoutLimit") ?? Infinity;

/** An adjective and a noun. */
export function randomGuildName(): string {
  const names = GuildRandomNameLO.rows;
  const any = (): GuildRandomNameLO => names[RandomUtils.getRandomInt(0, names.length - 1)]!;
  const words = [i18n(any().adjective), i18n(any().noun)];
  return words.join(/\p{Script=Han}/u.test(words[0]!) ? "" : " ");
}
