import { NodeRecordEventType } from "@/core/nodeRecord/NodeRecordEventType";
import { NodeRecordMgr } from "@/core/nodeRecord/NodeRecordMgr";
import { GameOnLineTimeRecordEvent } from "@/core/nodeRecord/recordEvents";
import { TimeMgr } from "@/extension/time/TimeMgr";

/** Reports the player's time online each minute until the last mark, starting from `seconds`. */
export function countOnlineTime(seconds: number): void {
  const lastMarkSeconds = GameOnLineTimeRecordEvent.gameTime.at(-1)! * 60;
  const timer = TimeMgr.Ins.callInterval(60, () => {
    seconds += 60;
    if (seconds > lastMarkSeconds) TimeMgr.Ins.remove(timer);
    else NodeRecordMgr.Ins.dispatchEvent(NodeRecordEventType.GameOlineTime, seconds);
  });
}
