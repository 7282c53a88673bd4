import { FishHandbookLO, FishingExpLO } from "@/config/fishing";
import type * as FishingProto from "@/proxy/proto/FishingProto";
import { raiseLevel } from "@/rules/fishing";
import { ErrorCode, refuse } from "../errors";
import { isTaskDone } from "../families/task";
import type { Handlers } from "../Family";
import { row, rows } from "../tables";
import { fisher, isOpenGround, systemInfo } from "./fisher";

export const grounds: Handlers<typeof FishingProto> = {
  FishingToGround({ sceneId = 0 }, { player, world }) {
    const state = fisher(player, world);
    if (!isOpenGround(state, sceneId)) refuse(ErrorCode.LowLevel);
    state.sceneId = sceneId;
    return { sceneId };
  },

  /** The current level's breakthrough. */
  UpgradeFishingLevel(_message, { player, world }) {
    const state = fisher(player, world);
    const { taskList } = row(FishingExpLO, state.level);
    if (!taskList?.length || state.passed.includes(state.level)) refuse(ErrorCode.BadRequest);
    if (!taskList.every((code) => isTaskDone(player, world, code))) refuse(ErrorCode.NotReached);
    state.passed.push(state.level);
    Object.assign(state, raiseLevel(state.level, state.exp, state.passed, rows));
    return { fishingInfo: systemInfo(state) };
  },

  /** Needs each fish of the page. */
  ActiveHandBook({ code = 0 }, { player, world }) {
    const state = fisher(player, world);
    const { fishCfg } = row(FishHandbookLO, code);
    if (state.handBooks.includes(code)) refuse(ErrorCode.BadRequest);
    if (!fishCfg?.every((fish) => state.history[fish])) refuse(ErrorCode.NotReached);
    state.handBooks.push(code);
    return { code };
  },
};
