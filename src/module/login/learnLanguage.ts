import { LangParser } from "@/config/parser/LangParser";
import { TRANSLATED } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { Typefaces, useTypefaces } from "@/engine/typefaces";
import { retryPause } from "@/extension/basecore/retryPause";
import { State } from "@/extension/basecore/state";
import { setGetCodeFun } from "@/extension/language/i18n";
import { LanguageType } from "@/extension/language/LanguageType";
import { playerLanguage } from "@/extension/language/playerLanguage";
import { LogMgr } from "@/extension/log/LogMgr";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { page } from "@/platform/page";
import { loadTables } from "./loadTables";

const TRIES = 3;
/** Callbacks that wait for the language being loaded. */
const waitingCallbacks = new State((): (() => void)[] => []);

/** Loads the language, then calls back. */
export function learnLanguage(done: () => void): void {
  const language = playerLanguage();
  page.now.setLanguage(TRANSLATED[language] ?? "en");
  useTypefaces(language === LanguageType.ChineseTraditional ? Typefaces.Traditional : Typefaces.Simplified);
  if (language === LanguageType.Chinese) {
    setGetCodeFun((text) => text);
    return done();
  }
  setGetCodeFun((text) => LangParser.getCode(text));
  if (LangParser.version) return done();
  waitingCallbacks.value.push(done);
  if (waitingCallbacks.value.length > 1) return;
  LoadLangConifg(() => {
    const callbacks = waitingCallbacks.value;
    waitingCallbacks.reset();
    for (const callback of callbacks) callback();
  });
}

/** Loads a language's tables. Without them the source texts are shown. */
function LoadLangConifg(done: () => void, tries = TRIES): void {
  const { lanFile } = ZoneUtils.Ins.getLanguageConfig(playerLanguage());
  loadTables(`login/config/trunk/${lanFile}`, new LangParser(), (fault) => {
    if (!fault) return done();
    LogMgr.logError(lanFile, fault);
    if (tries > 1) TimeMgr.Ins.callLater(retryPause(TRIES - tries + 1), () => LoadLangConifg(done, tries - 1));
    else done();
  });
}
