/** Result of one parse step of a table. */
export class ConfigParserOutVo {
  /** Cost units spent. */
  declare doRow: number;
  /** Rows parsed. */
  declare doCount: number;
}
