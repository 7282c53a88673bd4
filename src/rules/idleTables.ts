import {
  HangUpChapterLO, HangUpCompetitionChapterLO, HangUpCompetitionCreepLO, HangUpCompetitionLO, HangUpCompetitionTurretLO, HangUpCreepLO,
  HangUpLO, HangUpTurretLO,
} from "@/config/hangup";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";

const STAGES = { Section: HangUpLO, Chapter: HangUpChapterLO, Creeps: HangUpCreepLO, Turret: HangUpTurretLO, paysFrom: 1 };
const RACE = {
  Section: HangUpCompetitionLO, Chapter: HangUpCompetitionChapterLO, Creeps: HangUpCompetitionCreepLO, Turret: HangUpCompetitionTurretLO,
  /** The first round in which enemies leave coins. */
  paysFrom: 7,
};

/** Where the sections of idle battles stand, those of the stages or of the race. */
export const idleTables = (type?: BattleType): typeof STAGES | typeof RACE =>
  type === BattleType.EBattleTypeHangUpCompetition ? RACE : STAGES;
