import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { ListView } from "@/component/ui/list/ListView";
import { SummonerUpSectionLO } from "@/config/summoner";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { SummonerProxy } from "@/proxy/proxy/SummonerProxy";
import { ownRows } from "@/rules/rows";
import { trainerSectionCosts } from "@/rules/summoner";
import { CommonModule, CommonModuleEventType } from "../common/CommonModule";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { openScreen, stillHere } from "../common/openScreen";
import { type AttrChange, stepChanges } from "../hero/items/HeroUpgradeAttrItem";
import { type GrowthContent, GrowthSuccessView } from "../hero/views/GrowthSuccessView";
import { SummonerModule } from "./SummonerModule";
import { SummonerUtils } from "./SummonerUtils";

/** Changes from the previous section. */
function changes(section: number): AttrChange[] {
  const [before, now] = [section - 1, section].map((one) => SummonerUpSectionLO.get(one)?.attr ?? []);
  const { getSectionMaxLevel: cap } = SummonerUtils;
  return [
    { name: i18n("阶级："), leftAttr: section - 1, rightAttr: section },
    { name: i18n("等级上限："), leftAttr: cap(section - 1), rightAttr: cap(section), showBackground: true },
    ...stepChanges(before, now),
  ];
}

/** Changes in the trainer's next section, and its price. */
@RefClass
export class SummonerUpSectionPanel extends bind(BasePanel, {
  lb_title: GameLabel,
  rows: ListView,
  skillGroup: Node,
  upSectionButton: ColorCostBtnComponent,
}) {
  override skinName = "hero/prefabs/heroUpSectionView";

  override addEvents(): void {
    this.onPress(this.ui.upSectionButton, this._onClickUpSecBtn);
    this.listen(CommonModule.Ins, CommonModuleEventType.ItemAccessJump, this.close);
  }

  override updateView(): void {
    const { lb_title, rows, skillGroup, upSectionButton } = this.ui;
    const { sectionLevel = 0 } = SummonerModule.Ins.info ?? {};
    lb_title.string = i18n("主人升阶");
    skillGroup.active = false;
    rows.dataProvider = changes(sectionLevel + 1);
    upSectionButton.cost = trainerSectionCosts(sectionLevel, ownRows);
  }

  private _onClickUpSecBtn(): void {
    if (!EntityDataLoader.Ins.checkEnough(SummonerModule.Ins.nextCosts, true)) return;
    const sectionOf = (): number => SummonerModule.Ins.info?.sectionLevel ?? 0;
    const before = sectionOf();
    const isHere = stillHere();
    this.whenDone(SummonerProxy.Ins.UpSectionSummonerRequest(), () => sectionOf() > before, () => {
      if (isHere()) openScreen(SummonerUpSectionSuccessView);
      this.close();
    });
  }
}

@RefClass
export class SummonerUpSectionSuccessView extends GrowthSuccessView<undefined> {
  protected getContent(): GrowthContent {
    const rows = changes(SummonerModule.Ins.info?.sectionLevel ?? 0);
    return { title: i18n("升阶成功"), model: SummonerUtils.getSummonerSkinPath(), rows };
  }
}
