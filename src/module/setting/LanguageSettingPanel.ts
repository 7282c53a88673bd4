import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ListView } from "@/component/ui/list/ListView";
import { AgentConfig } from "@/core/agent/AgentConfig";
import { CLIENT_TYPE } from "@/core/constant/ClientEnum";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { type LanguagePair, TRANSLATED, ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { LanguageType } from "@/extension/language/LanguageType";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { bind } from "@/extension/view/ResBase";
import { UILayerType } from "@/extension/view/ViewEnums";
import { askFirst } from "../common/CommonTipsDialog";
import { SettingModule } from "./SettingModule";

const RESTART_DELAY_SECONDS = 0.5;

/** Returns the languages of the region that have texts. */
export const languageChoices = (): LanguagePair[] => ZoneUtils.Ins.getSupportLanguageList().filter(({ lan }) => TRANSLATED[lan]);

/** Returns the name of a language, with its voices where the region has several. */
export function languageName({ lan, voice }: LanguagePair, translate = (text: string): string => text): string {
  const { area } = ZoneUtils.Ins;
  if (area === ZoneType.EN) return lan === LanguageType.Chinese ? "中文" : translate(ZoneUtils.Ins.getLanguageConfig(lan).name);
  const hasVoices = area !== ZoneType.SEA || lan === LanguageType.Chinese || lan === LanguageType.ChineseTraditional;
  const names = [ZoneUtils.Ins.getLanguageConfig(lan).name];
  if (hasVoices) names.push(ZoneUtils.Ins.getLanguageVoiceConfig(voice).name);
  return names.filter(Boolean).map((name) => translate(name)).join("-");
}

@RefClass
export class LanguageSettingItem extends bind(ListItemRenderComponent<LanguagePair>, { lan_name: GameLabel, cur_bg: GameSprite }) {
  override setData(pair: LanguagePair): void {
    super.setData(pair);
    this.ui.lan_name.string = languageName(pair);
    this.ui.cur_bg.source = ResPathUtils.getChoicePath(isCurrent(pair));
    this.getComponent(GameButton)!.enabled = !isCurrent(pair);
  }
}

/** The languages that the region offers. A change takes effect after a restart. */
@RefClass
export class LanguageSettingPanel extends bind(BasePanel, { list: ListView }) {
  override skinName = "player/prefabs/lansettingPanel";

  override addEvents(): void {
    this.onPick(this.ui.list, this.askToChange);
  }

  override updateView(): void {
    this.ui.list.dataProvider = languageChoices();
  }

  private askToChange(pair: LanguagePair): void {
    askFirst(i18n`确定切换成 ${languageName(pair)} ？\n切换成功后，重登游戏生效`, () => changeLanguage(pair), UILayerType.Tooltip);
  }
}

function isCurrent({ lan, voice }: LanguagePair): boolean {
  const { language, languageVoice } = SettingModule.Ins;
  if (TRANSLATED[language]) return lan === language && voice === languageVoice;
  // Languages without texts are shown in English.
  return lan === LanguageType.English || lan === LanguageType.English_EN;
}

function changeLanguage({ lan, voice }: LanguagePair): void {
  SettingModule.Ins.language = lan;
  SettingModule.Ins.languageVoice = voice;
  const { sdk } = SDKMgr.Ins;
  const canRestart = [CLIENT_TYPE.H5, CLIENT_TYPE.Android].includes(AgentConfig.Ins.clientType) || ZoneUtils.Ins.area !== ZoneType.SEA;
  TimeMgr.Ins.callLater(RESTART_DELAY_SECONDS, () => {
    if (canRestart) sdk.restart();
    else sdk.exitGame();
  });
}
