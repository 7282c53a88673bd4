/** What one parse step of a table did. */
export class ConfigParserOutVo {
  /** Cost units spent. */
  declare doRow: number;
  /** Rows parsed. */
  declare doCount: number;
}
