/** The server's answers by key, each with its time in seconds. Callers decide whether an answer is still valid. */
export class Answers<T, Key = string> {
  private readonly known = new Map<Key, { answer: T; dt: number }>();

  /** Returns the last answer, if `holds` accepts its time. */
  get(key: Key, holds = (_dt: number): boolean => true): T | undefined {
    const known = this.known.get(key);
    return known && holds(known.dt) ? known.answer : undefined;
  }

  set(key: Key, answer: T, dt: number): void {
    this.known.set(key, { answer, dt });
  }

  delete(key: Key): void {
    this.known.delete(key);
  }

  clear(): void {
    this.known.clear();
  }
}
