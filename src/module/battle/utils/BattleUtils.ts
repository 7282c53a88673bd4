import { AvatarLO, HeroLO } from "@/config/hero";
import { avatarPath } from "@/core/utils/avatarPath";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { PosUtils, type Vec3 } from "@/extension/utils/PosUtils";
import type { SBattleTeam_BattleDef_S2C } from "@/proxy/proto/BattleDefProto";
import { BattleEntityType_Battle_Enum as Kind, type EBattleType_Battle_Enum } from "@/proxy/proto/BattleProto";
import {
  BATTLE_ENTITY_POS, BATTLE_ENTITY_POS_CANYON, BATTLE_ENTITY_POS_HANGUP, BATTLE_ENTITY_POS_HANGUP_BOSS, BATTLE_TORCH_ENTITY_POS,
  BattleCampPosType, BattlePosConfigType, DirectionType,
} from "@/rules/battle/BattleClientDef";
import { positionOf, sideOf } from "@/rules/battle/entityId";
import { PlayerModule } from "../../player/PlayerModule";
import { BattleTeamData } from "../vos/BattleTeamData";
import type { BattleVo } from "../vos/BattleVo";

const TABLES = {
  [BattlePosConfigType.Normal]: BATTLE_ENTITY_POS,
  [BattlePosConfigType.Hangup]: BATTLE_ENTITY_POS_HANGUP,
  [BattlePosConfigType.HangupBoss]: BATTLE_ENTITY_POS_HANGUP_BOSS,
  [BattlePosConfigType.Canyon]: BATTLE_ENTITY_POS_CANYON,
};
/** Positions of the torch and the trainer, behind the team. They are the same in all layouts. */
const BEHIND_TEAM = [97, 99];

export const BattleUtils = {
  GetCampByID: sideOf,

  getPosTagByID: (entityId: number): string => String(positionOf(entityId)),

  getDirectionByID: (side: BattleCampPosType): DirectionType =>
    side === BattleCampPosType.Right ? DirectionType.Back : DirectionType.Front,

  /** Returns an entity's position in a formation, on the given side of the screen. */
  GetPosByID(entityId: number, layout: BattlePosConfigType | undefined, side: BattleCampPosType, out?: Vec3): Vec3 {
    const position = positionOf(entityId);
    const table = BEHIND_TEAM.includes(position) ? BATTLE_TORCH_ENTITY_POS : TABLES[layout ?? BattlePosConfigType.Normal];
    const sideDigit = side === BattleCampPosType.Left ? 1 : 2;
    const [x, y] = table[Number(`${sideDigit}${position}`)] ?? [0, 0];
    return PosUtils.Ins.implXYZ(x, y, 0, out);
  },

  getHeroCfg: (code: number): HeroLO | null => HeroLO.get(code),

  /** Returns the avatar of a skin, or else of the hero or creep. It's the same in all types of battles. */
  getAvatarCfg: (code: number, _battleType?: EBattleType_Battle_Enum, dermaCode = 0): AvatarLO | null =>
    AvatarLO.get(dermaCode) ?? AvatarLO.get(HeroLO.get(code)?.avatarCode ?? code),

  /** Whether the sides are swapped: players see themselves on the left, even as defenders. */
  isBattleCampPosChanged(battle: BattleVo): boolean {
    const me = PlayerModule.Ins.playerId;
    const [attacker, defender] = battle.teams;
    return !!me && attacker?.baseInfo?.playerId !== me && defender?.baseInfo?.playerId === me;
  },

  /** Returns a team's data. A team without a player is named after its boss or first member. */
  getTeamInfo(team: SBattleTeam_BattleDef_S2C, campPosType: BattleCampPosType): BattleTeamData {
    const data = new BattleTeamData();
    const entities = [...(team.entities ?? [])];
    const first = entities.find(({ type }) => type === Kind.Boss) ?? entities[0];
    const leader = BattleUtils.getAvatarCfg(first?.code ?? 0, undefined, first?.dermaCode);
    if (team.baseInfo) data.initWidthPlayerInfo(team.baseInfo);
    else Object.assign(data, { name: leader?.name ?? "", avatar: avatarPath(leader?.avatar), level: first?.level ?? 0 });
    const sum = (field: "life" | "lifeMax" | "anger" | "angerMax"): number =>
      entities.reduce((total, entity) => total + (entity[field] ?? 0), 0);
    return Object.assign(data, {
      campPosType,
      avatar2: leader?.avatar2 ?? "",
      camp: team.camp ?? 0,
      fightCap: team.baseInfo?.fightCap ?? 0,
      sumHp: sum("life"),
      sumMaxHp: sum("lifeMax"),
      sumAnger: sum("anger"),
      sumMaxAnger: sum("angerMax"),
    });
  },

  dealNumDisplay: (value: number): string => NumberFormatUtils.formatNumStyle1(Math.max(0, Math.ceil(value))),
};
