import { PveEntranceConfig } from "./PveEntranceConfig";

/** Lists of modes that the entrance screen can show. */
export const EntranceToConfig = {
  Pve: { titleStr: "副 本", config: () => PveEntranceConfig.ENTRANCE_CONFIG },
};
