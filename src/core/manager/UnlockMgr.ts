import { port } from "@/extension/basecore/port";
import { ins } from "@/extension/basecore/state";
import { i18n } from "@/extension/language/i18n";
import { BaseLog } from "@/extension/log/BaseLog";
import { EnumUtils } from "@/extension/utils/EnumUtils";
import { UnlockLO } from "@/config/system";
import { UnlockType_Common_Enum as UnlockType } from "@/proxy/proto/CommonProto";
import { meetsNeed, type Progress, UNLOCK_NEEDS, unlockValues } from "@/rules/unlocks";
import { PopMgr } from "../popMessage/PopMgr";
import { TimerManager } from "./TimerManager";

/** The player's values that unlock conditions need. Features provide them. */
export const unlockPorts = {
  level: port(() => 0),
  vipLevel: port(() => 0),
  /** 0 without a guild. */
  guildLevel: port(() => 0),
  /** Current section of the idle battle. */
  section: port(() => 0),
  /** The trainer's section. */
  roleSection: port(() => 0),
};

/** A type of unlock and the values that it requires, in the order of the type's name. */
export type UnlockCondition = readonly [type: UnlockType, ...values: number[]];

export interface UnlockResult {
  condition?: UnlockCondition;
  id?: number;
  allow: boolean;
  /** Whether it was unlocked at the player's current level. */
  isCurLevelUnlock: boolean;
  ext: { tips?: string; requestLevel?: number; viplevel?: number; openDt?: number; lockType?: UnlockType; needOpen?: unknown };
}

export const newUnlockResult = (): UnlockResult => ({ allow: true, isCurLevelUnlock: false, ext: {} });

interface Need {
  /** The player's present value. */
  current(): number;
  text(value: number): string;
  /** Writes details of the needed value into a result. */
  addDetails?(value: number, result: UnlockResult): void;
}

const NEEDS: Readonly<Record<keyof Progress, Need>> = {
  level: {
    current: () => unlockPorts.level(),
    text: (value) => i18n`等级达到${value}级`,
    addDetails(value, result) {
      result.ext.requestLevel = value;
      result.isCurLevelUnlock = unlockPorts.level() === value;
    },
  },
  vipLevel: {
    current: () => unlockPorts.vipLevel(),
    text: (value) => i18n`VIP达到${value}级`,
    addDetails(value, { ext }) {
      ext.viplevel = value;
    },
  },
  openDay: {
    current: () => TimerManager.Ins.getServerOpenDays() + 1,
    text: (value) => i18n`开服第${value}天`,
    addDetails(value, { ext }) {
      ext.openDt = TimerManager.Ins.getTimeInDaysAfterServerOpen(value - 1);
    },
  },
  section: { current: () => unlockPorts.section(), text: (value) => i18n`通关第${value}关` },
  roleSection: { current: () => unlockPorts.roleSection(), text: (value) => i18n`主角突破达到${value}阶` },
  guildLevel: { current: () => unlockPorts.guildLevel(), text: (value) => i18n`联盟等级达到${value}级` },
};

/** Decides which features are open for the player. */
export class UnlockMgr extends BaseLog {
  static get Ins(): UnlockMgr {
    return ins(UnlockMgr);
  }

  /** Unlocked features by type of unlock. Locked ones may open at any moment, and a guild can be left, so neither is kept. */
  private readonly cache = new Map<UnlockType, Map<number, UnlockResult>>();

  constructor() {
    super();
    this._beforeRestart();
  }

  /** Checks whether a feature is unlocked. `other` stands for another player, whose section is missing before he has begun. */
  checkPass(id: number, showTip = false, other?: { sectionId?: number }): UnlockResult {
    const row = UnlockLO.get(id);
    const lockType: UnlockType = row?.lockType ?? UnlockType.None;
    const cache = other ? undefined : this.cache.get(lockType);
    const cachedResult = cache?.get(id);
    if (cachedResult) return cachedResult;

    const result = newUnlockResult();
    result.id = id;
    if (row) this.checkCondition([lockType, ...unlockValues(row)], result, other && (other.sectionId ?? 0));
    if (!result.allow && row?.desc) result.ext.tips = row.desc;
    if (result.allow && !UNLOCK_NEEDS[lockType]?.includes("guildLevel")) cache?.set(id, result);
    if (!result.allow && showTip) PopMgr.Ins.show(result.ext.tips);
    return result;
  }

  /** Returns the stage that unlocks a feature, or Infinity if something else does or it's still to come. */
  stageOf(id: number): number {
    const row = UnlockLO.get(id);
    return row?.lockType === UnlockType.HangUpSection && !row.desc ? unlockValues(row)[0]! : Infinity;
  }

  /** Checks a condition from a table, and writes the outcome into `result`. */
  checkPassForInfo(condition: UnlockCondition, result: UnlockResult): void {
    this.checkCondition(condition, result);
  }

  clearCacheByType(unlockTypes: Iterable<UnlockType>): void {
    for (const type of unlockTypes) this.cache.get(type)?.clear();
  }

  _beforeRestart(): void {
    for (const type of EnumUtils.getValues(UnlockType)) this.cache.set(type, new Map());
  }

  private checkCondition(condition: UnlockCondition, result: UnlockResult, atSection?: number): void {
    const [lockType, ...values] = condition;
    const names = UNLOCK_NEEDS[lockType];
    if (!names) this.logError("unknown condition", condition);
    const needs = (names ?? []).map((name, i) => ({ name, need: NEEDS[name], value: values[i] ?? 0 }));
    result.condition = condition;
    result.ext.lockType = lockType;
    for (const { need, value } of needs) need.addDetails?.(value, result);
    const unmetNeeds = needs.filter(({ name, need, value }) => {
      const current = name === "section" ? (atSection ?? need.current()) : need.current();
      return !meetsNeed(name, value, current);
    });
    if (names && !unmetNeeds.length) return;
    result.allow = false;
    result.isCurLevelUnlock = false;
    const texts = unmetNeeds.map(({ need, value }) => need.text(value));
    result.ext.tips = i18n`${texts.join(i18n("，"))}开启`;
  }
}
