/** So many of one thing: entity type, code in that type's table, amount. */
export class EntityLO {
  constructor(
    readonly type: number,
    readonly code: number,
    readonly num: number,
  ) {}
}
