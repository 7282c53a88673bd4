/** The server's answers by key, each with its time in seconds. Callers decide whether an answer is still valid. */
export class Answers<T, Key = string> {
  private readonly entries = new Map<Key, { answer: T; dt: number }>();

  /** Returns the last answer, if `isValid` accepts its time. */
  get(key: Key, isValid = (_dt: number): boolean => true): T | undefined {
    const entry = this.entries.get(key);
    return entry && isValid(entry.dt) ? entry.answer : undefined;
  }

  set(key: Key, answer: T, dt: number): void {
    this.entries.set(key, { answer, dt });
  }

  delete(key: Key): void {
    this.entries.delete(key);
  }

  clear(): void {
    this.entries.clear();
  }
}
