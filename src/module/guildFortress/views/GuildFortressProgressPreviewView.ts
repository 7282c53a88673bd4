import { ListView } from "@/component/ui/list/ListView";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { UIUtils } from "@/core/utils/UIUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { GuildWinner_GuildFortress_S2C as Winner } from "@/proxy/proto/GuildFortressProto";
import { GuildFortressProxy } from "@/proxy/proxy/GuildFortressProxy";
import { GuildFortressModule, GuildFortressModuleEventType as Event } from "../GuildFortressModule";
import { dayOf } from "../items/GuildFortressEntryViewProgressItem";

const FIELD_COUNT = 5;

interface Group {
  groupNum: number;
  winner?: Winner;
}

/** A battlefield and its winner. */
@RefClass
export class GuildFortressPreviewGroupItem extends bind(BaseComponent<Group>, {
  groupNum: GameLabel, guildName: GameLabel, server: GameLabel, integral: GameLabel, avatarBgImg: GameSprite, avatarIconImg: GameSprite,
  default: Node,
}) {
  override setData(group: Group): void {
    super.setData(group);
    const { ui } = this;
    const { groupNum, winner } = group;
    ui.groupNum.string = String(groupNum);
    const { name = "", icon, avatar, serverId, score } = winner ?? {};
    ui.default.active = !winner;
    UIUtils.setGrey(this.node, !winner);
    ui.guildName.string = name;
    ui.avatarBgImg.source = icon ? ResPathUtils.getShuzhiPath(icon) : "";
    ui.avatarIconImg.source = avatar ? ResPathUtils.getShuzhiPath(avatar) : "";
    ui.server.string = serverId ? i18n`【S${serverId}】` : "";
    ui.integral.string = score ? i18n`积分：${score}` : "";
  }
}

/** Winners of the season's weekly wars. */
@RefClass
export class GuildFortressProgressPreviewView extends bind(BasePanel, {
  oneGroupItem: GuildFortressPreviewGroupItem, otherGroup: ListView, bottomTabbar: TabBarComponent,
}) {
  override skinName = "guildFortress/prefabs/guildFortressProgressPreviewView";
  private gameId = 0;
  private winners: Winner[] = [];

  override addEvents(): void {
    this.listen(GuildFortressModule.Ins, Event.GetPreViewInfo, (_event, [{ winners }]) => {
      this.winners = [...(winners ?? [])];
      this.draw();
    });
  }

  override updateView(): void {
    const { bottomTabbar } = this.ui;
    const rounds = [...(GuildFortressModule.Ins.warRoundInfo?.roundInfos ?? [])].filter(({ isMonth }) => !isMonth);
    rounds.sort((a, b) => (a.gameId ?? 0) - (b.gameId ?? 0));
    this.winners = [];
    bottomTabbar.data = rounds.map((round) => ({ text: dayOf(round), index: round.gameId ?? 0 }));
    bottomTabbar.onItemSelectCallback = (gameId: number) => {
      this.gameId = gameId;
      this.draw();
    };
    if (rounds[0]) bottomTabbar.setIndex(rounds[0].gameId ?? 0);
    // The answer has the winners of weekly wars, too.
    GuildFortressProxy.Ins.GetHistoryWinnersRequest({ isMonth: true });
  }

  private draw(): void {
    const winners = this.winners.filter(({ gameId }) => gameId === this.gameId);
    // The winner with the lowest score stands for the first battlefield.
    winners.sort((a, b) => (a.score ?? 0) - (b.score ?? 0) || (b.fightCap ?? 0) - (a.fightCap ?? 0));
    const [firstGroup, ...otherGroups] = Array.from({ length: FIELD_COUNT }, (_, i): Group => ({ groupNum: i + 1, winner: winners[i] }));
    this.ui.oneGroupItem.data = firstGroup!;
    this.ui.otherGroup.dataProvider = otherGroups;
  }
}
