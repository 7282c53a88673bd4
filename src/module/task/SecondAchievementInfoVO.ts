import { SecondAchievementLevelLO } from "@/config/task";
import { List } from "@/extension/basecore/List";
import type { SecondAchievementTask_Task_S2C } from "@/proxy/proto/TaskProto";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { TaskModule, TaskModuleEventType } from "./TaskModule";

/** Returns the points between the first achievement level and another. */
export const pointsTo = (level: number): number =>
  SecondAchievementLevelLO.rows.reduce((sum, row) => sum + (row.level < level ? row.exp : 0), 0);

/** The achievement level, the points within it, and the levels whose reward has been taken. */
export class SecondAchievementInfoVO {
  level = 1;
  levelTargeted = new List<number>();
  exp = 0;

  constructor(record?: SecondAchievementTask_Task_S2C) {
    if (record) this.update(record);
  }

  /** All points gathered so far, including those of earlier levels. */
  get points(): number {
    return pointsTo(this.level) + this.exp;
  }

  update({ level = 1, levelTargeted, exp = 0 }: SecondAchievementTask_Task_S2C): void {
    // The first level has no reward, and counts as claimed.
    const claimedLevels = new Set([1, ...(levelTargeted ?? [])]);
    this.level = level;
    this.exp = exp;
    this.levelTargeted = List.of([...claimedLevels].sort((a, b) => a - b));
    TaskModule.Ins.dispatchEvent(TaskModuleEventType.UpdateAchievementInfo);
    NoticeMgr.Ins.updateNotice(NoticeType.Task_SecondAchievemen);
  }

  reset(): void {
    this.level = 1;
    this.exp = 0;
    this.levelTargeted = new List();
  }
}
