/** The server's answers by key, each with its time in seconds. Callers decide whether an answer is still valid. */
export class Answers<T, Key = string> {
  private readonly entries = new Map<Key, { answer: T; time: number }>();

  /** Returns the last answer, if `isValid` accepts its time. */
  get(key: Key, isValid = (_time: number): boolean => true): T | undefined {
    const entry = this.entries.get(key);
    return entry && isValid(entry.time) ? entry.answer : undefined;
  }

  set(key: Key, answer: T, time: number): void {
    this.entries.set(key, { answer, time });
  }

  delete(key: Key): void {
    this.entries.delete(key);
  }

  clear(): void {
    this.entries.clear();
  }
}
