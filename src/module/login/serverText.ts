import { type IServerData, serverNumber } from "@/core/agent/ServerData";
import { LanguageTYpe_2_LanguageShow_Config_SEA, ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { i18n } from "@/extension/language/i18n";

/** Returns a server's name and number. For one without a name, `separator` adds the name of its group before the number. */
export function serverText(server: IServerData, separator?: string): string {
  const number = serverNumber(server);
  if (server.sChineseName_Alias) return i18n`${i18n(server.sChineseName_Alias)}(${number})`;
  return separator === undefined ? number : i18n(server.list_name) + separator + number;
}

/** Pictures by `ServerHealth`. */
const DOTS: Readonly<Record<number, string>> = { 1: "dian01", 2: "dian02", 3: "dian02", 4: "dian03", 6: "dian01" };

export const serverDot = ({ s_healthStatus: status }: IServerData): string =>
  DOTS[status] ? `login/new_ui/login/ui/denglu_btn_${DOTS[status]}` : "";

/** Returns short labels for the languages of a server, in the SEA region only. */
export function serverLanguages({ language }: IServerData): string {
  if (ZoneUtils.Ins.area !== ZoneType.SEA || !language) return "";
  const languageTypes = ZoneUtils.Ins.getSupportLanguageList().map(({ lan }) => lan);
  const labels = language.split("/").map((code) => {
    const type = languageTypes.find((languageType) => ZoneUtils.Ins.getLanguageConfig(languageType).fengkong === code);
    return (type !== undefined && LanguageTYpe_2_LanguageShow_Config_SEA[type]) || code;
  });
  return `(${labels.join("/")})`;
}
