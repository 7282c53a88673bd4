import type { Fill } from "@/extension/socket/fields";
import { EMiniGameType_Common_Enum as Game, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import * as MiniGameProto from "@/proxy/proto/MiniGameProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { toRewards } from "@/rules/costs";
import { levelsOf } from "@/rules/hallLevels";
import { DAY } from "@/rules/serverZone";
import { LEVEL_REWARD } from "../../data/minigame/levels";
import { board, ranksFor } from "../boards";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { isUnlocked } from "../features";
import type { Player } from "../Player";
import { records } from "../records";
import { settle } from "../settle";
import { rows } from "../tables";

/** Best time of each solved level in seconds, by game. Levels are solved in order. */
const bestTimes = records("MiniGame", (): Record<number, number[]> => ({}));

const FEATURES: Readonly<Record<number, Feature>> = {
  [Game.Alpaca]: Feature.Alpaca,
  [Game.ProtectSheep]: Feature.ProtectSheep,
  [Game.MiniGamePipe]: Feature.MiniGamePipe,
  [Game.MineGameLine]: Feature.MiniGameLine,
};

/** All levels share one board; its sub-type is the game times this, plus the level. */
const GAME_FACTOR = 100;
const boardOf = (type: number, level: number): number => GAME_FACTOR * type + level;

board(
  RankType.RankingTypeMiniGameLine,
  (player, { subType }) => {
    const game = Math.floor(subType / GAME_FACTOR);
    const level = subType % GAME_FACTOR;
    const seconds = bestTimes(player)[game]?.[level - 1];
    // The shortest time comes first.
    return seconds && DAY - seconds;
  },
  // Residents from stage 34 on have solved every level, in 20 to 180 seconds.
  { ofStage: (stage) => (stage < 34 ? 0 : DAY - 20 - ((stage * 37) % 160)) },
);

function recordOf(player: Player, gameType: number): Fill<MiniGameProto.MiniGameRecord_MiniGame_S2C> {
  const times = bestTimes(player)[gameType] ?? [];
  const rewards = toRewards(LEVEL_REWARD);
  const levels = levelsOf(gameType, rows).map((level, index) => ({ level, seconds: times[index] ?? 0, rewards }));
  return { gameType, level: times.length, levels };
}

export default family("MiniGame", Feature.MiniGameMgr, MiniGameProto, {
  GetMiniGameRecord: (_message, { player }) => ({ records: Object.keys(FEATURES).map((type) => recordOf(player, Number(type))) }),

  /** The next level, or one that has been solved before. */
  PassMiniGame({ gameType = 0, level = 0, seconds = 0 }, { player, world }) {
    const feature = FEATURES[gameType] ?? refuse(ErrorCode.BadRequest);
    if (!isUnlocked(feature, player, world)) refuse(ErrorCode.Locked);
    const timesByGame = bestTimes(player);
    timesByGame[gameType] ??= [];
    const times = timesByGame[gameType];
    if (!levelsOf(gameType, rows).includes(level)) refuse(ErrorCode.BadRequest);
    if (level > times.length + 1) refuse(ErrorCode.NotReached);
    const isNew = level > times.length;
    times[level - 1] = Math.max(1, Math.min(seconds, times[level - 1] ?? DAY - 1));
    return { gameType, level, clientReward: isNew ? settle(player, [], LEVEL_REWARD).clientReward : {} };
  },

  GetRankList: ({ gameType = 0, level = 0 }, { player, world }) =>
    ranksFor(player, world, RankType.RankingTypeMiniGameLine, boardOf(gameType, level)),
});
