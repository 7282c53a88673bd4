import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListView } from "@/component/ui/list/ListView";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Magical_GameDef_S2C as Magical } from "@/proxy/proto/GameDefProto";
import { ownRows } from "@/rules/rows";
import { fitsStar, isUntrained } from "@/rules/treasures";
import { copiesOf } from "./copies";
import { MagicalDataLoader } from "./MagicalEntity";
import { MagicalModule } from "./MagicalModule";
import { treasureRows } from "./treasureRows";

interface Choice {
  /** Copies that have been chosen before. */
  chooseMap: ReadonlySet<string>;
  magicalCode: number;
  needNum: number;
  excludeUuid: string;
  onMapUpdate(chosen: ReadonlySet<string>, last?: Magical): void;
}

interface Candidate {
  treasure: Magical;
  isChosen: boolean;
  toggle(): void;
}

@RefClass
export class MagicalUpStarItemSelectPanelItem extends bind(BaseComponent<Candidate>, {
  baseItemNode: BaseItem,
  itemName: GameLabel,
  attrList: ListView,
  selectBtn: CommonButtonComponent,
  lockImg: Node,
  descTxt: GameLabel,
}) {
  override onEnable(): void {
    this.listen(this.ui.selectBtn, BtnEventType.OnTouchTap, () => this.data.toggle());
  }

  override setData(candidate: Candidate): void {
    super.setData(candidate);
    const { treasure, isChosen } = candidate;
    const { baseItemNode, itemName, attrList, selectBtn, lockImg, descTxt } = this.ui;
    const loader = MagicalDataLoader.of(treasure);
    const isFree = isUntrained(treasure);
    baseItemNode.isShowNumLabel = false;
    baseItemNode.loader = loader;
    itemName.string = loader.name;
    attrList.dataProvider = treasureRows(treasure).entries.filter(({ skillId }) => !skillId).slice(0, 2);
    selectBtn.node.active = isFree;
    selectBtn.string = isChosen ? i18n("取 消") : i18n("选 择");
    selectBtn.color = isChosen ? BTN_COLOR.SMALL_GREEN : BTN_COLOR.SMALL_YELLOW;
    lockImg.active = descTxt.node.active = !isFree;
  }
}

/** Which treasures shall an entry's next level take? */
@RefClass
export class MagicalUpStarItemSelectPanel extends bind(BasePanel, { list: ScrollerListComponent, numLabel: GameLabel }) {
  static override demo(): Choice {
    const { code: magicalCode = 0, uuid: excludeUuid = "" } = MagicalModule.Ins.wearable.find(({ starLevel }) => starLevel === 1)!;
    return { chooseMap: new Set(), magicalCode, needNum: 1, excludeUuid, onMapUpdate: () => {} };
  }

  override skinName = "magical/prefabs/magicalUpStarItemSelectPanel";
  private choice!: Choice;

  override updateView(choice: Choice): void {
    this.choice = choice;
    const { chooseMap, magicalCode, needNum, excludeUuid } = choice;
    const fitting = MagicalModule.Ins.wearable.filter(
      (one) => one.uuid !== excludeUuid && !one.heroUuid && fitsStar({ code: magicalCode }, one, ownRows),
    );
    fitting.sort((a, b) => Number(isUntrained(b)) - Number(isUntrained(a)) || (a.code ?? 0) - (b.code ?? 0));
    this.ui.numLabel.string = i18n`已选择${chooseMap.size}/${needNum}`;
    this.ui.list.dataProvider = fitting.flatMap((treasure) =>
      copiesOf(treasure).map((copy): Candidate => {
        return { treasure, isChosen: chooseMap.has(copy), toggle: () => this.toggle(copy, treasure) };
      }),
    );
  }

  private toggle(copy: string, treasure: Magical): void {
    const { chooseMap, needNum, onMapUpdate } = this.choice;
    const chosen = new Set(chooseMap);
    if (!chosen.delete(copy)) {
      if (chosen.size >= needNum) return PopMgr.Ins.show(i18n("材料已足够"));
      chosen.add(copy);
    }
    onMapUpdate(chosen, treasure);
    if (chosen.size === needNum && chosen.has(copy)) this.close();
    else this.updateView({ ...this.choice, chooseMap: chosen });
  }
}
