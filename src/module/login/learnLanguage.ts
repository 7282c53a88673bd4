import { LangParser } from "@/config/parser/LangParser";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { setGetCodeFun } from "@/extension/language/i18n";
import { LanguageType } from "@/extension/language/LanguageType";
import { playerLanguage } from "@/extension/language/playerLanguage";
import { LogMgr } from "@/extension/log/LogMgr";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { loadTables } from "./loadTables";

const TRIES = 3;

/** Texts are the player's from here on. */
export function learnLanguage(done: () => void): void {
  if (playerLanguage() === LanguageType.Chinese) {
    setGetCodeFun((text) => text);
    return done();
  }
  setGetCodeFun((text) => LangParser.getCode(text));
  LoadLangConifg(done);
}

/** A language whose tables can't be had shows the source texts. */
function LoadLangConifg(done: () => void, tries = TRIES): void {
  const { lanFile } = ZoneUtils.Ins.getLanguageConfig(playerLanguage());
  loadTables(`login/config/trunk/${lanFile}`, new LangParser(), (fault) => {
    if (!fault) return done();
    LogMgr.logError(lanFile, fault);
    if (tries > 1) TimeMgr.Ins.callLater(1, () => LoadLangConifg(done, tries - 1));
    else done();
  });
}
