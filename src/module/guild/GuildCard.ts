import { GuildLevelUpgradeLO } from "@/config/guild";
import { powerText } from "@/core/utils/NumberFormatUtils";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { GuildBaseInfo_GameDef_S2C as Guild } from "@/proxy/proto/GameDefProto";

export const maxMembersOf = ({ level = 1 }: Guild): number => GuildLevelUpgradeLO.get(level)?.mLimit ?? 0;
export const isFull = (guild: Guild): boolean => (guild.num ?? 0) >= maxMembersOf(guild);

/** A guild's flag, name, level, power and members. What isn't known yet is left out. */
@RefClass
export class GuildCard extends bind(BaseComponent<Guild>, {
  avatarBgImg: GameSprite,
  avatarIconImg: GameSprite,
  guildName: GameLabel,
  guildLevel: GameLabel,
  fightCap: GameLabel,
  people: Node,
  memberNum: GameLabel,
}) {
  override setData(guild: Guild): void {
    super.setData(guild);
    const { avatarBgImg, avatarIconImg, guildName, guildLevel, fightCap, people, memberNum } = this.ui;
    avatarBgImg.source = guild.icon ? ResPathUtils.getShuzhiPath(guild.icon) : "";
    avatarIconImg.source = guild.avatar ? ResPathUtils.getShuzhiPath(guild.avatar) : "";
    guildName.string = guild.name ?? "";
    guildLevel.string = guild.level ? i18n`Lv.${guild.level}` : "";
    fightCap.string = guild.fightCap ? powerText(guild.fightCap) : "";
    people.active = !!guild.num;
    memberNum.string = `${guild.num ?? 0}/${maxMembersOf(guild)}`;
  }
}
