import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import type { HeroAttr } from "@/component/ui/HeroAttrItemComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListView } from "@/component/ui/list/ListView";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { SkillBaseLO } from "@/config/battle";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { entriesOf, isUntrained } from "@/rules/treasures";
import { attrRows } from "../common/attributes";
import { MagicalDataLoader } from "../magical/MagicalEntity";
import { MagicalModule } from "../magical/MagicalModule";
import { entryRow } from "../magical/treasureRows";
import { baseAttrs } from "../rune/runeAttrs";
import type { HeroRuneDataLoader } from "../rune/RuneEntity";

export type Piece = MagicalDataLoader | HeroRuneDataLoader;

/** A treasure or rune that can be exchanged with a ticket. */
export interface Candidate {
  itemInfo: Piece;
  curChooseUUid?: string;
  /** Whether the piece is grey, because trained ones can't be exchanged. */
  isGary: boolean;
  onClick(piece: Piece): void;
}

function linesOf(piece: Piece): HeroAttr[] {
  if (!(piece instanceof MagicalDataLoader)) return attrRows(baseAttrs({ code: piece.code }));
  const rows = entriesOf(piece.originData ?? {}).flatMap(([, entry]) => entryRow(entry) ?? []);
  const attrs = rows.filter(({ skillId }) => !skillId).map(({ type = 0, ...row }) => ({ ...row, type }));
  const skills = rows.filter(({ skillId }) => skillId).map(({ skillId = 0 }) => {
    const directValue = i18n(SkillBaseLO.get(skillId)?.name ?? "");
    return { type: 0, directNameTxt: i18n("技能："), directValue, showAttrIcon: false };
  });
  return [...attrs, ...skills];
}

@RefClass
export class BagConverSelectItemComp extends bind(BaseComponent<Candidate>, {
  itemName: GameLabel,
  hasNum: GameLabel,
  baseItem: BaseItem,
  attrList: ListView,
  btn: CommonButtonComponent,
}) {
  override onEnable(): void {
    this.onPress(this.ui.btn, () => {
      const { isGary, itemInfo, onClick } = this.data;
      if (isGary) PopMgr.Ins.show(i18n("不能转换已培养过的神器"));
      else onClick(itemInfo);
    });
  }

  override setData(candidate: Candidate): void {
    super.setData(candidate);
    const { itemInfo, curChooseUUid, isGary } = candidate;
    const { itemName, hasNum, baseItem, attrList, btn } = this.ui;
    const isChosen = itemInfo.uuid === curChooseUUid;
    baseItem.isShowNumLabel = false;
    baseItem.loader = itemInfo;
    UIUtils.showName(itemName, itemInfo);
    hasNum.string = itemInfo.type === Entity.EEntityTypeRune ? i18n`数量：${itemInfo.hasNum}` : "";
    attrList.dataProvider = linesOf(itemInfo);
    if (isChosen) btn.string = i18n("取消");
    else btn.string = curChooseUUid ? i18n("替换") : i18n("选择");
    btn.color = isChosen ? BTN_COLOR.SMALL_GREEN : BTN_COLOR.SMALL_YELLOW;
    UIUtils.setGrey(this.node, isGary);
  }
}

/** Dialog to choose the treasure or rune to exchange. */
@RefClass
export class BagConverSelectView extends bind(BasePanel, { ScrollView: ScrollerListComponent, tips: GameLabel, fightName: GameLabel }) {
  static override readonly demo = () => ({
    type: Entity.EEntityTypeMagical,
    list: MagicalModule.Ins.wearable.map((treasure): Candidate => {
      return { itemInfo: MagicalDataLoader.of(treasure), isGary: !isUntrained(treasure), onClick() {} };
    }),
  });

  override skinName = "bag/prefabs/view/bagConvertSelectView";

  override updateView({ list, type }: { list: Candidate[]; type: Entity }): void {
    const { ScrollView, tips, fightName } = this.ui;
    const isOfTreasures = type === Entity.EEntityTypeMagical;
    fightName.string = isOfTreasures ? i18n("选择神器") : i18n("选择符文");
    tips.string = isOfTreasures ? i18n("暂无神器") : i18n("暂无符文");
    ScrollView.dataProvider = list;
  }
}
