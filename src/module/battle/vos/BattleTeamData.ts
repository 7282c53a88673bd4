import { avatarPath } from "@/core/utils/avatarPath";
import type { MemberInfo_BattleDef_S2C } from "@/proxy/proto/BattleDefProto";
import type { BaseInfo_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { BattleCampPosType } from "@/rules/battle/BattleClientDef";

/** One side of a battle as the scene shows it. */
export class BattleTeamData {
  /** 0 for a team without a player. */
  playerId = 0;
  name = "";
  avatar = "";
  /** Picture for the side on the right. */
  avatar2 = "";
  camp = 0;
  /** Its side of the screen. */
  campPosType = BattleCampPosType.None;
  level = 0;
  fightCap = 0;
  sumHp = 0;
  sumMaxHp = 0;
  sumAnger = 0;
  sumMaxAnger = 0;
  /** Players who fight in turn beside this team. */
  menberList: MemberInfo_BattleDef_S2C[] = [];

  initWidthPlayerInfo({ playerId = 0, name = "", avatar, level = 0 }: BaseInfo_GameDef_S2C): void {
    Object.assign(this, { playerId, name, avatar: avatarPath(avatar), level });
  }
}
