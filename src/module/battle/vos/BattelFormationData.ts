/** The members that the formation widget shows. */
export class BattelFormationData {
  list: unknown[] = [];
}
