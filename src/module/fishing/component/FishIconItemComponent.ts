import { ListView } from "@/component/ui/list/ListView";
import { FishLO } from "@/config/fishing";
import { FISH_TYPE_NAME } from "@/core/constant/ClientEnum";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { parseColor } from "@/engine/color";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { EFishType_Fishing_Enum as Kind } from "@/proxy/proto/FishingProto";
import type { Fish_GameDef_S2C as Fish } from "@/proxy/proto/GameDefProto";
import { plainAttrRows } from "../../common/attributes";
import { FishTankModule } from "../../fish_tank/FishTankModule";
import { HeroModule } from "../../hero/HeroModule";
import { FISH_COLOR_CONFIG } from "../FishingEnum";

/** Card of a fish with its size and the attributes that it gives to a hero. */
@RefClass
export class FishIconItemComponent extends bind(BaseComponent<Fish>, {
  image_color: GameSprite,
  image_icon: GameSprite,
  label_name: GameLabel,
  label_size: GameLabel,
  lb_type_name: GameLabel,
  node_attr_group: ListView,
  fish_wear_img: Node,
  lb_hero_name: GameLabel,
}) {
  set fish(fish: Fish) {
    this.data = fish;
  }

  override setData(fish: Fish): void {
    super.setData(fish);
    const { code = 0, size = 0, uuid = "", attr } = fish;
    const row = FishLO.get(code);
    const { image_color, image_icon, label_name, label_size, lb_type_name, node_attr_group, fish_wear_img, lb_hero_name } = this.ui;
    const look = FISH_COLOR_CONFIG[row?.color ?? 1]!;
    image_color.source = look.colorIcon;
    image_icon.source = ResPathUtils.getShuzhiPath(row?.icon ?? "");
    label_name.string = row?.name ?? "";
    label_name.node.color = parseColor(look.color);
    label_size.string = i18n`${size}厘米`;
    lb_type_name.string = i18n(FISH_TYPE_NAME[row?.type as Kind] ?? "");
    node_attr_group.dataProvider = plainAttrRows(attr ?? []).sort((a, b) => a.type - b.type);
    const hero = FishTankModule.Ins.heroOf(uuid);
    fish_wear_img.active = !!hero;
    lb_hero_name.string = HeroModule.Ins.getHeroNameFromCode(hero?.code ?? 0) ?? "";
  }
}
