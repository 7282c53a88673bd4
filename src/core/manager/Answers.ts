/** What the server has answered, by what it was asked for. Each answer has its second, by which the asker says whether it still holds. */
export class Answers<T, Key = string> {
  private readonly known = new Map<Key, { answer: T; dt: number }>();

  /** The last one, if it holds; by default however old it is. */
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
