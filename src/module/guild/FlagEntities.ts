import { GuildAvatarLO, GuildIconLO } from "@/config/guild";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { BaseEntityDataLoader } from "../common/entites/BaseEntityDataLoader";
import { RegisterEntityLoader } from "../common/entites/EntityDataLoader";
import { GuildModule } from "./GuildModule";

const isHeld = (piece: GuildIconLO | GuildAvatarLO | null): boolean => !!piece && GuildModule.Ins.checkGuildAvatarUnlock(piece).isUnlock;

/** The cloth of a guild's flag. */
@RegisterEntityLoader(Entity.EEntityTypeGuildIcon)
export class HeroGuildIconLoader extends BaseEntityDataLoader {
  private get row(): GuildIconLO | null {
    return GuildIconLO.get(this.code);
  }

  override get config() {
    const { row } = this;
    return row && { name: row.icon_name, desc: row.desc, icon: row.item_icon };
  }

  override get hasNum(): number {
    return Number(isHeld(this.row));
  }
}

/** The sign on a guild's flag. */
@RegisterEntityLoader(Entity.EEntityTypeGuildAvatar)
export class HeroGuildAvatarLoader extends BaseEntityDataLoader {
  private get row(): GuildAvatarLO | null {
    return GuildAvatarLO.get(this.code);
  }

  override get config() {
    const { row } = this;
    return row && { name: row.avatar_name, icon: row.avatar };
  }

  override get hasNum(): number {
    return Number(isHeld(this.row));
  }
}
