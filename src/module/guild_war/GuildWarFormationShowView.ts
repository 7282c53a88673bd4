import { RefClass } from "@/extension/basecore/ClassUtils";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { CommonSimpleFormationView } from "../common/CommonSimpleFormationView";
import { HeroModule } from "../hero/HeroModule";
import type { FormationCell } from "../hero/items/HeroFormationViewHeroItemComponent";

interface Vo {
  heroList: Iterable<Hero>;
  onClickItemCb?(cell: FormationCell): void;
}

/** Shows a fighter's team (read-only). */
@RefClass
export class GuildWarFormationShowView extends CommonSimpleFormationView {
  static override demo(): Vo {
    return { heroList: HeroModule.Ins.heroList };
  }

  private onClickItemCb: Vo["onClickItemCb"];

  override updateView({ heroList, onClickItemCb }: Vo): void {
    this.onClickItemCb = onClickItemCb;
    const standing = [...heroList].filter(({ pos }) => pos);
    super.updateView({
      heroList, justPreview: true, formationTipsTxt: "出战阵容",
      getUuid2PosMap: () => Object.fromEntries(standing.map(({ uuid = "", pos = 0 }) => [uuid, pos])),
    });
  }

  protected override get isFixed(): boolean {
    return !this.onClickItemCb;
  }

  protected override onSelect(cell: FormationCell): void {
    this.onClickItemCb?.(cell);
  }
}
