import { BasePanel } from "@/core/view/BasePanel";
import { ProgressBar } from "@/engine/components/ProgressBar";
import { Node, NodeEvent } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import { EAttrType_Battle_Enum as Attr } from "@/proxy/proto/BattleProto";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { GuildFortressHeroInfo_GuildFortress_S2C as HeroInfo } from "@/proxy/proto/GuildFortressProto";
import { GuildFortressProxy } from "@/proxy/proxy/GuildFortressProxy";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { openScreen } from "../../common/openScreen";
import { GuildFortressBattleMgr } from "../battle/GuildFortressBattleMgr";
import { energyOf, powerOf } from "../items/FighterRow";
import { GuildFortressPlayerItem } from "../items/GuildFortressPlayerItem";

interface HeroSlot {
  heroInfo?: HeroInfo;
  /** The fighter's remaining energy, from 0 to 1. Tired heroes have less life. */
  hpPercent?: number;
}

/** A hero of a fighting team with the remaining life. Dead ones leave an empty place. */
@RefClass
export class GuildFortressPlayerInfoViewHeroItem extends bind(
  BaseComponent<HeroSlot>, { itemNode: BaseItem, hpBar: ProgressBar, emptyNode: Node },
) {
  override onEnable(): void {
    this.listen(this.ui.itemNode.node, NodeEvent.TouchEnd, this.showHero);
  }

  override setData(slot: HeroSlot): void {
    super.setData(slot);
    const { itemNode, hpBar, emptyNode } = this.ui;
    const { heroInfo: { hero, nowHp = 0 } = {}, hpPercent = 1 } = slot;
    const isThere = !!hero && nowHp > 0;
    itemNode.node.active = hpBar.node.active = isThere;
    emptyNode.active = !isThere;
    if (!isThere) return;
    itemNode.data = { type: Entity.EEntityTypeHero, code: hero.code ?? 0, originData: hero };
    const maxHp = Number(hero.attr?.getValue(Attr.Life) ?? nowHp) * hpPercent;
    hpBar.progress = maxHp > 0 ? Math.min(nowHp / maxHp, 1) : 0;
  }

  private showHero(): void {
    const { hero, equipList, runeList, heroArtifactList, magicalList, fishList, vehicle } = this.data?.heroInfo ?? {};
    if (!hero) return;
    openScreen("CommonHeroInfoDetailView", {
      hero, equipList: equipList ?? [], runeList: runeList ?? [], heroArtifactList: heroArtifactList ?? [], magicalList: magicalList ?? [],
      fishList: fishList ?? [], fishTankLevel: hero.fishTankLevel ?? 1, horseInfo: vehicle,
    });
  }
}

/** A fighter and the team. */
@RefClass
export class GuildFortressPlayerInfoView extends bind(BasePanel, {
  guildFortressPlayerItem: GuildFortressPlayerItem, playerName: GameLabel, playerGuild: GameLabel, playerPower: GameLabel,
  playerfight: GameLabel, serverTxt: GameLabel,
  hero1: GuildFortressPlayerInfoViewHeroItem, hero2: GuildFortressPlayerInfoViewHeroItem, hero3: GuildFortressPlayerInfoViewHeroItem,
  hero4: GuildFortressPlayerInfoViewHeroItem, hero5: GuildFortressPlayerInfoViewHeroItem,
}) {
  static override readonly demo = () => ({ playerId: GuildFortressBattleMgr.Ins.myPlayerInfo?.playerId ?? 0 });
  override skinName = "guildFortress/prefabs/guildFortressPlayerInfoView";
  private playerId = 0;

  override updateView({ playerId = 0 }: { playerId?: number } = {}): void {
    this.playerId = playerId;
    if (!playerId) return;
    const { ui } = this;
    const player = GuildFortressBattleMgr.Ins.getPlayerInfo(playerId);
    ui.guildFortressPlayerItem.data = { playerId };
    if (player) {
      ui.playerName.string = player.playerName;
      ui.serverTxt.string = `S${player.serverId}`;
      ui.playerGuild.string = GuildFortressBattleMgr.Ins.getGuildInfo(player.guildId)?.name ?? "";
      ui.playerPower.string = energyOf(player);
      ui.playerfight.string = powerOf(player);
    }
    const slots = [ui.hero1, ui.hero2, ui.hero3, ui.hero4, ui.hero5];
    const show = (heroes: readonly HeroInfo[]): void =>
      slots.forEach((slot, i) => {
        const heroInfo = heroes.find(({ hero }) => hero?.pos === i + 1);
        slot.data = { heroInfo, hpPercent: player ? player.curPower / player.maxPower : 1 };
      });
    show([]);
    GuildFortressProxy.Ins.GetGuildFortressHeroInfoRequest({ playerId }, [
      ({ heroList }) => {
        if (this.playerId === playerId) show([...(heroList ?? [])]);
      },
    ]);
  }
}
