import { FishEquipLO, FishingGroundLO } from "@/config/fishing";
import type { Fill } from "@/extension/socket/fields";
import type {
  FishEquipRefreshAttrInfo_Fishing_S2C as Roll, FishingSystemInfo_Fishing_S2C, PowerInfo_Fishing_S2C,
} from "@/proxy/proto/FishingProto";
import { energyAt } from "@/rules/energy";
import { fisherAttrs, powerRecovery } from "@/rules/fishing";
import type { Player } from "../Player";
import { records, resetDaily } from "../records";
import { constant, rows } from "../tables";
import type { World } from "../World";

export interface Gear {
  level: number;
  current: Fill<Roll>[];
  /** Not accepted yet. */
  fresh: Fill<Roll>[];
}

/** Saved data of a player's fishing, except the fish. */
export const fishingRecord = records("Fishing", () => ({
  power: constant("FishingMaxPower"),
  recoverDt: 0,
  day: 0,
  bought: 0,
  bait: constant("FishingNormalBait"),
  sceneId: 1,
  level: 1,
  exp: 0,
  /** Number of casts. */
  times: 0,
  /** Levels whose breakthrough is done. */
  passed: [] as number[],
  /** End of the last cast. */
  castDt: 0,
  /** Number caught and largest size, by code of the fish. */
  history: {} as Record<number, { num: number; size: number }>,
  gear: {} as Record<number, Gear>,
  handBooks: [] as number[],
  /** Code of the next fish, set by developers. */
  next: 0,
}));

export type Fisher = ReturnType<typeof fishingRecord>;

/** Saved data, with the power recovered until now. */
export function fisher(player: Player, { now }: World): Fisher {
  const state = resetDaily(fishingRecord(player), now, { bought: 0 });
  return Object.assign(state, energyAt(state, powerRecovery(rows), now));
}

export const powerInfo = ({ power, recoverDt, bought }: Fisher): Fill<PowerInfo_Fishing_S2C> => ({ power, recoverDt, buyTimes: bought });

export const gearInfo = (code: number, { level, current, fresh }: Gear) => ({ code, level, currentAttr: current, refreshAttr: fresh });

export const systemInfo = (state: Fisher): Fill<FishingSystemInfo_Fishing_S2C> => ({
  ...powerInfo(state),
  bait: state.bait,
  sceneId: state.sceneId,
  fishingLevel: state.level,
  fishingExp: state.exp,
  fishTimes: state.times,
  fishingLevelUpRecord: state.passed,
  castDt: state.castDt,
  equips: gearOf(state),
  handBooks: state.handBooks,
});

/** Players have every piece from the start. */
export const gearOf = ({ gear }: Fisher) =>
  [...rows(FishEquipLO).keys()].map((code) => gearInfo(code as number, gear[code as number] ?? { level: 1, current: [], fresh: [] }));

export const attrsOf = (state: Fisher): Map<number, number> =>
  fisherAttrs({ fishingLevel: state.level, equips: gearOf(state), handBooks: state.handBooks }, rows);

export const isOpenGround = (state: Fisher, sceneId: number): boolean =>
  (rows(FishingGroundLO).get(sceneId)?.unlockLevel ?? Infinity) <= state.level;
