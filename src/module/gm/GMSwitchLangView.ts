import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { LanguageType } from "@/extension/language/LanguageType";
import { bind } from "@/extension/view/ResBase";
import { SettingModule, SettingModuleEventType } from "../setting/SettingModule";

export class GMSwitchLanguageItemVo {
  langDesc = "";
  curLang = false;
  langType = LanguageType.Chinese;
}

const languages = [
  { langType: LanguageType.Chinese, langDesc: "中文" },
  { langType: LanguageType.ChineseTraditional, langDesc: "繁体中文" },
  { langType: LanguageType.English, langDesc: "英文" },
  { langType: LanguageType.Korea, langDesc: "韩语" },
];

@RefClass
export class GMSwitchLanguageItem extends bind(ListItemRenderComponent<GMSwitchLanguageItemVo>, {
  lan_name: GameLabel,
  cur_bg: GameSprite,
}) {
  override setData(language: GMSwitchLanguageItemVo): void {
    super.setData(language);
    this.ui.lan_name.string = language.langDesc;
    this.ui.cur_bg.source = ResPathUtils.getChoicePath(language.curLang);
  }
}

/** Restarts the game in another language. One that the region doesn't offer is replaced by the restart. */
@RefClass
export class GMSwitchLangView extends bind(BasePanel, { lang_list: ScrollerListComponent }) {
  override skinName = "gm/prefabs/gm_switch_language";

  override initRunData(): void {
    this.ui.lang_list.dataProvider = languages.map((language): GMSwitchLanguageItemVo => ({
      ...language,
      curLang: language.langType === SettingModule.Ins.language,
    }));
  }

  override addEvents(): void {
    const { lang_list } = this.ui;
    this.onPick(lang_list, ({ langType }: GMSwitchLanguageItemVo) => {
      SettingModule.Ins.language = langType;
    });
    this.listen(SettingModule.Ins, SettingModuleEventType.LanguageUpdate, () => SDKMgr.Ins.sdk.restart());
  }
}
