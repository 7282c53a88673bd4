/** A fault that whoever runs the tool can mend: they are told how, in a line and without a stack. */
export class Advice extends Error {
  override name = "Advice";
}
