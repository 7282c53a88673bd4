import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import type { BaseInfo_GameDef_S2C as Player, Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { maxMembersOf } from "../guild/GuildCard";
import { GuildModule } from "../guild/GuildModule";
import { GuildBasePanel } from "../guild/guildScreens";

interface GuildWarPeviewInfo {
  /** Members who have signed up come first. */
  allInfo: readonly Player[];
  allHeroList: readonly (readonly Hero[])[];
  joinNum: number;
}

/** All members: first those who have signed up, with their teams, then the others. */
@RefClass
export class GuildWarPeviewInfoView extends bind(GuildBasePanel, {
  join_num_lb: GameLabel,
  limit_lb: GameLabel,
  list: ScrollerListComponent,
}) {
  override skinName = "guild_war/prefabs/view/guild_war_peview_info_view";

  static override demo(): GuildWarPeviewInfo {
    return { allInfo: [...GuildModule.Ins.memberList].map(({ baseInfo }) => baseInfo!), allHeroList: [], joinNum: 0 };
  }

  override updateView({ allInfo, allHeroList, joinNum }: GuildWarPeviewInfo): void {
    const { join_num_lb, limit_lb, list } = this.ui;
    join_num_lb.string = String(joinNum);
    limit_lb.string = `/${maxMembersOf(GuildModule.Ins.playerGuildDetail?.guild ?? {})}`;
    list.replaceAll(allInfo.map((baseInfo, i) => ({ baseInfo, heroList: allHeroList[i], index: i + 1, isJoin: i < joinNum })));
  }
}
