import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { boss, layersOf } from "@/rules/activity/boss";
import { operations } from "../activity/operations";
import { ErrorCode, refuse } from "../errors";
import { fight } from "../modes/fight";
import { settle } from "../settle";

export default operations(boss)({
  /** The client names the layer, so that a repeated request doesn't fight the next one. */
  operate(activity, { id }, session) {
    const { player, data, now } = activity;
    const layer = layersOf(activity)?.[data.beaten] ?? refuse(ErrorCode.Limit);
    if (layer.id !== id) refuse(ErrorCode.BadRequest);
    data.lostDt = now;
    fight(session, BattleType.EBattleTypeExtremeBattle, [layer.boss], {
      onWin() {
        data.beaten++;
        data.lostDt = 0;
        return settle(player, [], layer.rewards).clientReward;
      },
    });
    return {};
  },
});
