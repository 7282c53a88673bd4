import { NationalFlagLO } from "@/config/player";
import { hasFlags } from "@/core/utils/nationalFlags";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { SettingModule } from "../setting/SettingModule";

/** In the SEA region, the device's language decides the first flag. */
export function firstFlag(): number | undefined {
  if (!hasFlags() || ZoneUtils.Ins.area !== ZoneType.SEA) return undefined;
  const { languageCode } = SettingModule.Ins;
  return NationalFlagLO.rows.find(({ language }) => language && language === languageCode)?.id;
}
