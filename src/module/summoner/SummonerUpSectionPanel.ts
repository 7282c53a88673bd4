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
import { type AttrChange, changesByType } from "../hero/items/HeroUpgradeAttrItem";
import { type GrowthContent, GrowthSuccessView } from "../hero/views/GrowthSuccessView";
import { SummonerModule } from "./SummonerModule";
import { SummonerUtils } from "./SummonerUtils";

/** Changes from the previous section. */
function changesIn(section: number): AttrChange[] {
  const previous = section - 1;
  const { getSectionMaxLevel } = SummonerUtils;
  return [
    { name: i18n("阶级："), leftAttr: previous, rightAttr: section },
    { name: i18n("等级上限："), leftAttr: getSectionMaxLevel(previous), rightAttr: getSectionMaxLevel(section), showBackground: true },
    ...changesByType(SummonerUpSectionLO.get(previous)?.attr ?? [], SummonerUpSectionLO.get(section)?.attr ?? []),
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
    rows.dataProvider = changesIn(sectionLevel + 1);
    upSectionButton.cost = trainerSectionCosts(sectionLevel, ownRows);
  }

  private _onClickUpSecBtn(): void {
    if (!EntityDataLoader.Ins.checkEnough(SummonerModule.Ins.nextCosts, true)) return;
    const getSection = (): number => SummonerModule.Ins.info?.sectionLevel ?? 0;
    const previousSection = getSection();
    const isHere = stillHere();
    this.whenDone(SummonerProxy.Ins.UpSectionSummonerRequest(), () => getSection() > previousSection, () => {
      if (isHere()) openScreen(SummonerUpSectionSuccessView);
      this.close();
    });
  }
}

@RefClass
export class SummonerUpSectionSuccessView extends GrowthSuccessView<undefined> {
  protected getContent(): GrowthContent {
    const rows = changesIn(SummonerModule.Ins.info?.sectionLevel ?? 0);
    return { title: i18n("升阶成功"), model: SummonerUtils.getSummonerSkinPath(), rows };
  }
}
