import type { TimeWindow } from "@/core/manager/WeeklySchedule";
import { int, jsonOf, lang, listTable, namedTable, ref, rewards, table, text } from "./table";

/** Templates of chat broadcasts. */
export class BroadcastLO extends table({
  type: int, level: int, priority: int, content: lang, param: text, isOpen: int, show: int, condition: text, isRanomd: int,
  channel: int, colorOffect: int,
}) {}

/** Test values of constants, for developers. */
export class ConstTestLO extends namedTable({ name: text, valueType: int, constValue: text }) {}

/** When a feature is open: [[hour, minute, second], [hour, minute, second], [weekdays, Monday 1]] each. */
export class EntranceTimeLO extends table({ id: int, name: lang, timeConfig: jsonOf<TimeWindow[]>() }) {}

/** Mail templates by kind of mail; ${0}, ${1} … stand for its values. */
export class MailLO extends table({ key: int, theme: lang, content: lang }) {}

/** Help texts by feature; sections are parted by "<@title>". */
export class ModuleHelpLO extends table({ id: int, content: lang }) {}

/** Announcements of newly opened features. */
export class ModuleOpenLO extends table({
  id: int, moduleId: ref("UnlockLO"), pic: text, flyPos: text, flyView: text, isOpen: int, name: lang, desc: lang, layerId: int,
}) {}

export class NNoticeLO extends table({ code: int, type: int, point: int, desc: lang }) {}

/** Push notices that a player can be sent. */
export class SubscribeMsgLO extends listTable({ code: int, title: text, content: text, condition: text, icon: text, click_action: text }) {}

/** Conditions that unlock features. */
export class UnlockLO extends table({
  id: int, name: lang, desc: lang, icon: text, lockType: int, condition: jsonOf<number | number[]>(), rewards,
}) {}
