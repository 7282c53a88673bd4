import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { AvatarLO } from "@/config/hero";
import { SummonerDermaLO } from "@/config/summoner";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { SummonerDermaProxy } from "@/proxy/proxy/SummonerDermaProxy";
import { BagModule, BagModuleEventType } from "../bag/BagModule";
import { showTotal } from "../common/attributes";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { openScreen } from "../common/openScreen";
import { SummonerSkinState as State } from "../common/SummonerSkinState";
import { type Look, SkinPanel } from "../hero_derma/SkinPanel";
import { SummonerModuleEventType as Event } from "./SummonerModule";
import { SummonerSkinModule } from "./SummonerSkinModule";

const allLooks = (): Look[] =>
  SummonerDermaLO.rows.flatMap((row) => {
    const avatar = AvatarLO.get(row.code);
    return avatar ? [{ avatar, skin: row.startDerma ? undefined : row }] : [];
  });

/** The trainer's wardrobe. */
@RefClass
export class SummonerSkinSubView extends bind(SkinPanel, { attrNumNode: CommonButtonComponent }) {
  override skinName = "summoner/prefabs/subViews/summonerSkinSubView";

  override addEvents(): void {
    super.addEvents();
    this.listen(SummonerSkinModule.Ins, [Event.SummonerSkinActive, Event.SummonerSkinPutOn], this.draw);
    this.listen(BagModule.Ins, BagModuleEventType.Update, this.draw);
    this.onPress(this.ui.attrNumNode, this.openAllAttrView);
  }

  /** Starts with the worn skin, unless a code is given. */
  override updateView(code?: number): void {
    const looks = allLooks();
    this.showEntries(looks, looks.filter((look) => (code ? look.avatar.code === code : this.stateOf(look) === State.weared)));
  }

  protected stateOf({ avatar }: Look): State {
    return SummonerSkinModule.Ins.stateOf(SummonerDermaLO.get(avatar.code)!);
  }

  protected override showChosen(look: Look, state: State): void {
    super.showChosen(look, state);
    this.ui.operateBtn.enabled = state !== State.weared;
    if (state === State.weared) this.updateButton(i18n("已穿戴"), BTN_COLOR.GRAY);
    else if (state === State.actived) this.updateButton(i18n("穿戴"), BTN_COLOR.YELLOW);
    else this.updateButton(i18n("激活"), state === State.canActive ? BTN_COLOR.YELLOW : BTN_COLOR.GRAY, look.skin?.costs);
  }

  protected operate({ avatar: { code }, skin }: Look, state: State): void {
    if (state === State.weared) return;
    if (state === State.actived) {
      SummonerDermaProxy.Ins.PutOnSummonerDermaRequest({ code });
      return;
    }
    if (!EntityDataLoader.Ins.checkEnough(skin!.costs, true)) return;
    SummonerDermaProxy.Ins.ActivateSummonerDermaRequest({ code }, [() => openScreen("HeroGetView", { skinCode: code })]);
  }

  private openAllAttrView(): void {
    const owned = allLooks().filter((look) => [State.weared, State.actived].includes(this.stateOf(look)));
    showTotal(owned.flatMap(({ skin }) => skin?.attr ?? []), i18n("当前未获得任何皮肤"));
  }
}
