/** An error that the user of a tool can fix. It's printed as a single line without a stack. */
export class Advice extends Error {
  override name = "Advice";
}
