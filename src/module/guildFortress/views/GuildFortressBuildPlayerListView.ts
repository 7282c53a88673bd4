import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { UIMgr } from "@/core/manager/UIMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { GuildFortressBattlePlayerState as State } from "@/rules/guildFortress/fighters";
import { GuildFortressBattleOperateType as Operate } from "../battle/FortressOrders";
import { GuildFortressBattleEvent as Event } from "../battle/GuildFortressBattleEnum";
import { GuildFortressBattleMgr } from "../battle/GuildFortressBattleMgr";
import { groupFighters, type Pair } from "../battle/groupFighters";
import { GuildFortressCountDownComp } from "../components/GuildFortressCountDownComp";
import { GuildFortressModule } from "../GuildFortressModule";
import { energyOf, type FighterData, GuildFortressFighterRow, guildLabel, powerOf } from "../items/FighterRow";
import { GuildFortressPlayerItem } from "../items/GuildFortressPlayerItem";
import { GuildFortressBuildPlayerListSubView as Tab } from "../types";

interface PlayerListData {
  viewType?: Tab;
  buildId?: number;
}

interface Row extends FighterData {
  isEnemy: boolean;
}

/** Row of a fighter who is in a building or on the way there. Enemies can be attacked. */
@RefClass
export class GuildFortressBuildPlayerListViewPlayerItem extends bind(GuildFortressFighterRow, { operateBtn: CommonButtonComponent }) {
  override onEnable(): void {
    this.onPress(this.ui.operateBtn, () => {
      GuildFortressBattleMgr.Ins.doOperate(Operate.AttackPlayer, this.data.playerId);
      UIMgr.Ins.close("GuildFortressBuildPlayerListView");
    });
  }

  override setData(row: Row): void {
    super.setData(row);
    const { operateBtn } = this.ui;
    operateBtn.node.active = row.isEnemy;
    const isFree = GuildFortressBattleMgr.Ins.getPlayerInfo(row.playerId)?.curState === State.StandBy;
    operateBtn.color = isFree ? BTN_COLOR.RED : BTN_COLOR.GRAY;
  }
}

/** Row of a fight between two players, or with the building's guard. */
@RefClass
export class GuildFortressBuildPlayerListViewFightItem extends bind(BaseComponent<Pair & { guard: string }>, {
  left: Node, right: Node, guardGp: Node, guardName: GameLabel, time: GuildFortressCountDownComp,
}) {
  override setData(pair: Pair & { guard: string }): void {
    super.setData(pair);
    const { left, right, guardGp, guardName, time } = this.ui;
    const { leftPlayerId, rigthPlayerId, guard } = pair;
    right.active = !!rigthPlayerId;
    guardGp.active = !rigthPlayerId;
    guardName.string = guard;
    for (const [side, playerId] of [[left, leftPlayerId], [right, rigthPlayerId]] as const) {
      if (!playerId) continue;
      const player = GuildFortressBattleMgr.Ins.getPlayerInfo(playerId);
      const label = (name: string): GameLabel => side.find(name)!.getComponent(GameLabel)!;
      side.find("playerItem")!.getComponent(GuildFortressPlayerItem)!.data = { playerId };
      label("playerName").string = player?.playerName ?? "";
      label("guildName").string = guildLabel(player?.guildId);
      label("fight").string = powerOf(player);
      label("power").string = energyOf(player);
    }
    time.startCountDown(GuildFortressBattleMgr.Ins.getSurplusFightTime(leftPlayerId));
  }
}

/** Fighters in a building, with tabs for allies, enemies and fights. */
@RefClass
export class GuildFortressBuildPlayerListView extends bind(BasePanel, {
  bannerImg: GameSprite, lb_title: GameLabel, attackTips: GameLabel, bottomTabbar: TabBarComponent,
  playerScrollListView: Node, playerList: ScrollerListComponent, fightScrollListView: Node, fightList: ScrollerListComponent,
}) {
  static override demo(): PlayerListData {
    return { buildId: GuildFortressBattleMgr.Ins.myGuildInfo?.homeId ?? 0, viewType: Tab.Teammate };
  }

  override skinName = "guildFortress/prefabs/guildFortressBuildPlayerListView";
  private buildId = 0;
  private tab = Tab.Teammate;

  override addEvents(): void {
    this.listen(GuildFortressBattleMgr.Ins, Event.PlayerInfoUpdate, this.draw);
  }

  override updateView({ viewType = Tab.Teammate, buildId = 0 }: PlayerListData = {}): void {
    this.buildId = buildId;
    const { lb_title, attackTips, bottomTabbar } = this.ui;
    const build = GuildFortressBattleMgr.Ins.getBuildInfo(buildId);
    if (build) {
      const { attackPlayerCostPower } = GuildFortressModule.Ins;
      lb_title.string = build.name;
      attackTips.string = i18n`和玩家交战消耗${attackPlayerCostPower}点精力值，攻打守卫消耗${build.costPower}点精力值`;
    }
    bottomTabbar.data = ["我方队列", "敌方队列", "战斗队列"].map((text, index) => ({ text, index }));
    bottomTabbar.onItemSelectCallback = (tab: Tab) => {
      // Mates and enemies share a list.
      if (tab !== this.tab) this.ui.playerList.scrollerView.scrollToTop();
      this.tab = tab;
      this.draw();
    };
    bottomTabbar.setIndex(viewType);
  }

  private draw(): void {
    const { bannerImg, playerScrollListView, playerList, fightScrollListView, fightList } = this.ui;
    bannerImg.source = `guildFortress/new_ui/blz_img_ct${this.tab + 1}`;
    const { mates, enemies, fights } = groupFighters(this.buildId);
    const isFight = this.tab === Tab.Fight;
    playerScrollListView.active = !isFight;
    fightScrollListView.active = isFight;
    const guard = GuildFortressBattleMgr.Ins.getBuildInfo(this.buildId)?.guardName ?? "";
    if (isFight) return fightList.replaceAll(fights.map((pair) => ({ ...pair, guard })));
    const isEnemy = this.tab === Tab.Enemy;
    const strongestFirst = (isEnemy ? enemies : mates).sort((a, b) => b.fightCap - a.fightCap);
    playerList.replaceAll(strongestFirst.map(({ playerId }): Row => ({ playerId, isEnemy })));
  }
}
