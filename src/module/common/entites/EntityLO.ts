/** An amount of one thing: entity type, code in that type's table, and number. */
export class EntityLO {
  constructor(
    readonly type: number,
    readonly code: number,
    readonly num: number,
  ) {}
}
