import { RefClass } from "./ClassUtils";
import { List } from "./List";

export type Key = string | number;

/** The keyed map of the client, in the order in which keys were first added. The keys 5 and "5" are one key. */
@RefClass
export class Dictionary<K extends Key = Key, V = unknown> {
  private readonly keys = new List<K>();
  private readonly values = new List<V>();
  private readonly places = new Map<string, number>();
  private locked = false;

  static of<K extends Key, V>(entries: Iterable<readonly [K, V]>): Dictionary<K, V> {
    const dictionary = new Dictionary<K, V>();
    for (const [key, value] of entries) dictionary.add(key, value);
    return dictionary;
  }

  /** Creates a dictionary from a record with numeric keys. */
  static ofRecord<V>(record: Readonly<Record<number, V>> = {}): Dictionary<number, V> {
    return Dictionary.of(Object.entries(record).map(([key, value]) => [Number(key), value]));
  }

  get length(): number {
    return this.keys.length;
  }

  *[Symbol.iterator](): IterableIterator<[K, V]> {
    for (let i = 0; i < this.keys.length; i++) yield [this.keys.get(i)!, this.values.get(i)!];
  }

  /** Appends a new key; a known key keeps its place and takes the value. */
  add(key: K, value: V): void {
    if (this.locked) return;
    const place = this.places.get(String(key));
    if (place !== undefined) return this.values.set(place, value);
    this.places.set(String(key), this.keys.length);
    this.keys.add(key);
    this.values.add(value);
  }

  setValue(key: K, value: V): void {
    this.add(key, value);
  }

  overlay(key: K, value: V): void {
    this.add(key, value);
  }

  remove(key: K): V | null {
    const place = this.places.get(String(key));
    if (this.locked || place === undefined) return null;
    this.places.delete(String(key));
    this.keys.removeAt(place);
    for (let i = place; i < this.keys.length; i++) this.places.set(String(this.keys.get(i)), i);
    return this.values.removeAt(place);
  }

  removeAt(index: number): V | null {
    const key = this.keys.get(index);
    return key === null ? null : this.remove(key);
  }

  clear(): void {
    if (this.locked) return;
    this.keys.clear();
    this.values.clear();
    this.places.clear();
  }

  contains(key: K): boolean {
    return this.places.has(String(key));
  }

  getValue(key: K): V | undefined {
    const place = this.places.get(String(key));
    return place === undefined ? undefined : this.values.get(place)!;
  }

  getIndex(key: K): number | undefined {
    return this.places.get(String(key));
  }

  getKeyByIndex(index: number): K | undefined {
    return this.keys.get(index) ?? undefined;
  }

  getValueByIndex(index: number): V | undefined {
    return this.values.get(index) ?? undefined;
  }

  getAnyValidkey(): K | null {
    return this.keys.getAnyValidValue() ?? null;
  }

  getAnyValidValue(): V | null {
    return this.values.getAnyValidValue() ?? null;
  }

  /** Returns the keys in order. Without `copy` it's the dictionary's own list, which callers must not change. */
  getKeys(copy = true): List<K> {
    return copy ? this.keys.clone() : this.keys;
  }

  getValues(copy = true): List<V> {
    return copy ? this.values.clone() : this.values;
  }

  /** Calls back once per entry, even if the callback removes some. */
  foreach(callback: (key: K, value: V, index: number) => void): void {
    const values = this.values.getArray();
    this.keys.getArray().forEach((key, i) => callback(key, values[i]!, i));
  }

  addRange(other: Dictionary<K, V>): void {
    other.foreach((key, value) => this.add(key, value));
  }

  clone(): Dictionary<K, V> {
    const copy = new Dictionary<K, V>();
    copy.addRange(this);
    return copy;
  }

  setReadonly(value: boolean): this {
    this.locked ||= value;
    return this;
  }
}
