import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { HeroStage } from "@/component/ui/HeroStage";
import { ListView } from "@/component/ui/list/ListView";
import type { AvatarLO } from "@/config/hero";
import type { Attribute, Triple } from "@/config/table";
import { COLOR_CONFIG } from "@/core/constant/ClientEnum";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { EColorType_Common_Enum as Color } from "@/proxy/proto/CommonProto";
import { attrRows } from "../common/attributes";
import { type CollectionCell, CollectionPanel } from "../common/CollectionPanel";
import { canUnlock, SummonerSkinState as State } from "../common/SummonerSkinState";
import { HeroDermaModule } from "./HeroDermaModule";

export interface Look {
  avatar: AvatarLO;
  /** Price and attributes, if any. */
  skin?: { readonly costs: readonly Triple[]; readonly attr: readonly Attribute[]; readonly skill?: number };
  /** The default look, which is never for sale. */
  isDefault?: boolean;
}

const qualityOf = ({ avatar, skin, isDefault }: Look): string =>
  skin && !isDefault ? i18n(COLOR_CONFIG[avatar.dermaColor as Color]?.qualityName ?? "") : i18n("经典");

/** A wardrobe: the looks to choose from, and what the chosen one gives. */
export abstract class SkinPanel extends bind(CollectionPanel<Look>, {
  stage: HeroStage,
  model: HeroDynamicModel,
  lb_name: GameLabel,
  qualityBg: GameSprite,
  lb_quality: GameLabel,
  attrList: ListView,
  lb_desc: GameLabel,
}) {
  override isOpaque = true;

  protected showChosen(look: Look, _state: State): void {
    const { stage, model, lb_name, qualityBg, lb_quality, attrList, lb_desc } = this.ui;
    const { avatar, skin } = look;
    const path = ResPathUtils.getSkeletonPath(avatar.model);
    if (model.model !== path) model.model = path;
    stage.color = avatar.dermaColor;
    lb_name.string = avatar.name;
    qualityBg.source = HeroDermaModule.Ins.getBgColorConfig(avatar.dermaColor).qualityBgPath;
    lb_quality.string = qualityOf(look);
    lb_desc.string = skin ? "" : avatar.desc;
    attrList.dataProvider = attrRows(skin?.attr ?? [], { showAttrIcon: true });
  }
}

/** A look's card. */
@RefClass
export class HeroSkinPanelItem extends bind(BaseComponent<CollectionCell<Look>>, {
  itemBg: GameSprite,
  dermaImg: GameSprite,
  qualityBg: GameSprite,
  dermaQuality: GameLabel,
  dermaName: GameLabel,
  dressedImg: Node,
  redImg: Node,
  selectImg: Node,
}) {
  override onEnable(): void {
    this.onPress(this, () => this.data.click());
  }

  override setData(cell: CollectionCell<Look>): void {
    super.setData(cell);
    const { itemBg, dermaImg, qualityBg, dermaQuality, dermaName, dressedImg, redImg, selectImg } = this.ui;
    const { entry, state, isChoose } = cell;
    const { dermaColor, avatarFull, name } = entry.avatar;
    const card = HeroDermaModule.Ins.getBgColorConfig(dermaColor);
    itemBg.source = card.itemBgPath;
    dermaImg.source = ResPathUtils.getShuzhiPath(avatarFull);
    qualityBg.source = card.itemQualityBgPath;
    dermaQuality.string = qualityOf(entry);
    dermaName.string = name;
    dressedImg.active = state === State.weared;
    redImg.active = state === State.canActive && canUnlock(entry.skin?.costs ?? []);
    selectImg.active = isChoose;
    this.getComponent(GameButton)!.enabled = !isChoose;
  }
}
