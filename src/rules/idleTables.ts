import {
  HangUpChapterLO, HangUpCompetitionChapterLO, HangUpCompetitionCreepLO, HangUpCompetitionLO, HangUpCompetitionTurretLO, HangUpCreepLO,
  HangUpLO, HangUpTurretLO,
} from "@/config/hangup";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";

const STAGES = { Section: HangUpLO, Chapter: HangUpChapterLO, Creeps: HangUpCreepLO, Turret: HangUpTurretLO, paysFrom: 1 };
const RACE = {
  Section: HangUpCompetitionLO, Chapter: HangUpCompetitionChapterLO, Creeps: HangUpCompetitionCreepLO, Turret: HangUpCompetitionTurretLO,
  /** The first round whose enemies drop coins. */
  paysFrom: 7,
};

/** Returns the tables of idle battles, for the normal stages or the race. */
export const idleTables = (type?: BattleType): typeof STAGES | typeof RACE =>
  type === BattleType.EBattleTypeHangUpCompetition ? RACE : STAGES;
