export enum ConifgParserEventType {
  /** All tables are complete. */
  Complete = 0,
  /** The share of the bundle parsed so far, 0 to 1. */
  Progress = 1,
  /** A table's rows cannot be read; the parser has stopped. */
  ReadTabelError = 2,
  /** The bundle holds other tables or columns than this client; the parser has stopped. */
  TsNotMatch = 3,
}
