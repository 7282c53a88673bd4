import { GuildRandomNameLO } from "@/config/guild";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { i18n } from "@/extension/language/i18n";
import { fittingName } from "../common/randomNames";

const DEFAULT_NAME_LENGTH = 7;

export const nameLength = (): number => ConfigMgr.getConstJson<number>("GuildNameWordCoutLimit") ?? DEFAULT_NAME_LENGTH;
export const noticeLength = (): number => ConfigMgr.getConstJson<number>("GuildNoticeWordCoutLimit") ?? Infinity;

/** An adjective and a noun, apart in languages that part their words. */
export function randomGuildName(): string {
  const { rows } = GuildRandomNameLO;
  const isChinese = /\p{Script=Han}/u.test(i18n(rows.find((row) => row.adjective)?.adjective ?? ""));
  return fittingName(rows, nameLength(), isChinese ? "" : " ");
}
