import { int, namedTable, shown, table, text } from "./table";

/** Game constants by name. A `valueType` of 0 marks a number. */
export class ConstLO extends namedTable({ name: text, valueType: int, constValue: text }) {}

/** Texts of the server's error codes, shown through `i18n` where `showServerMsg` is above 0. */
export class ErrorCodeLO extends table({ code: int, errorStr: shown, showServerMsg: int }) {}
