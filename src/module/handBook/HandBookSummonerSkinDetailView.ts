import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { SummonerDermaProxy } from "@/proxy/proxy/SummonerDermaProxy";
import { shownOnly, type SummonerSkinState as State } from "../common/SummonerSkinState";
import type { Look } from "../hero_derma/SkinPanel";
import { SummonerModuleEventType } from "../summoner/SummonerModule";
import { SummonerSkinModule } from "../summoner/SummonerSkinModule";
import { SummonerSkinSubView } from "../summoner/SummonerSkinSubView";

/** The skins of the trainer, whose entries are claimed here too. */
@RefClass
export class HandBookSummonerSkinDetailView extends SummonerSkinSubView {
  static override readonly demo = () => ({ skinCode: 100002 });

  override addEvents(): void {
    super.addEvents();
    this.listen(SummonerSkinModule.Ins, SummonerModuleEventType.SkinStarHandBookPoint, this.draw);
  }

  override updateView(wish: number | { skinCode?: number } = {}): void {
    super.updateView(typeof wish === "object" ? wish.skinCode : wish);
  }

  protected override stateOf(look: Look): State {
    return shownOnly(super.stateOf(look));
  }

  protected override showChosen(look: Look, state: State): void {
    super.showChosen(look, state);
    const { code } = look.avatar;
    // The cards name the qualities.
    this.ui.qualityBg.node.active = false;
    this.ui.operateBtn.node.active = SummonerSkinModule.Ins.checkSkinHasGet(code) && !SummonerSkinModule.Ins.checkSkinHasReceive(code);
    this.updateButton(i18n("领 取"), BTN_COLOR.GREEN);
  }

  protected override operate({ avatar: { code } }: Look): void {
    SummonerDermaProxy.Ins.ActivateSummonerDermaHandbookRequest({ code });
  }
}
