import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ListView } from "@/component/ui/list/ListView";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { BaseInfo_GameDef_S2C, Hero_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { openScreen } from "../common/openScreen";
import { HeroDataLoader } from "../hero/HeroEntity";
import { TittleItemComp } from "../summoner/TittleItemComp";
import { PlayerHeadDataComponent } from "./PlayerHeadDataComponent";

type CardPlayer = Pick<
  BaseInfo_GameDef_S2C,
  "playerId" | "name" | "level" | "avatar" | "frame" | "nationalFlag" | "guild" | "serverName" | "titleCode"
>;

@RefClass
export class TeamHeroItem extends bind(ListItemRenderComponent<Hero_GameDef_S2C>, { item: BaseItem }) {
  override setData(hero: Hero_GameDef_S2C): void {
    super.setData(hero);
    const loader = HeroDataLoader.of(hero);
    loader.showLevel = -1;
    this.ui.item.loader = loader;
  }
}

/** Base of the cards of the player and of others. */
export abstract class PlayerCard extends bind(BasePanel, {
  head: PlayerHeadDataComponent,
  lb_name: GameLabel,
  lb_fight: GameLabel,
  lb_level: GameLabel,
  lb_guild: GameLabel,
  lb_section: GameLabel,
  lb_id: GameLabel,
  lb_server: GameLabel,
  list_heroes: ListView,
  tittleItem: TittleItemComp,
}) {
  override addEvents(): void {
    this.onPick(this.ui.list_heroes, this.showHero);
  }

  protected showHero(hero: Hero_GameDef_S2C): void {
    openScreen("CommonHeroInfoDetailView", { hero });
  }

  protected showBaseInfo(player: CardPlayer): void {
    const { head, lb_name, lb_level, lb_guild, lb_id, lb_server, tittleItem } = this.ui;
    head.setData({ baseInfo: player });
    lb_name.string = player.name ?? "";
    lb_level.string = player.level ? i18n`Lv.${player.level}` : "";
    lb_guild.string = player.guild?.name || (player.name ? i18n("未加入联盟") : "");
    lb_id.string = String(player.playerId ?? "");
    lb_server.string = i18n(player.serverName ?? "");
    tittleItem.node.active = !!player.titleCode;
    tittleItem.setCode(player.titleCode ?? 0);
  }

  protected showStrength(fightCap = 0, section = 0, heroes: Iterable<Hero_GameDef_S2C> = []): void {
    const { lb_fight, lb_section, list_heroes } = this.ui;
    lb_fight.string = NumberFormatUtils.formatNumStyle1(fightCap);
    lb_section.string = i18n`${Math.max(section, 1)}关`;
    list_heroes.dataProvider = [...heroes].filter(({ pos }) => pos).sort((a, b) => a.pos! - b.pos!);
  }
}
