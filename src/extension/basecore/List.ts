import { RefClass } from "./ClassUtils";

/** Sort direction: ascending, descending. */
export enum SortType {
  Upper = 1,
  Lower = -1,
}

/** The ordered list of the client. Once read-only it refuses every change. */
@RefClass
export class List<T = unknown> {
  private readonly items: T[];
  private locked = false;

  constructor(...items: T[]) {
    this.items = items;
  }

  /** Creates a list with a copy of the items. */
  static of<T>(items: Iterable<T>): List<T> {
    const list = new List<T>();
    for (const item of items) list.items.push(item);
    return list;
  }

  get length(): number {
    return this.items.length;
  }

  [Symbol.iterator](): IterableIterator<T> {
    return this.items[Symbol.iterator]();
  }

  add(item: T): this {
    if (!this.locked) this.items.push(item);
    return this;
  }

  push(...items: T[]): this {
    for (const item of items) this.add(item);
    return this;
  }

  addRange(other: List<T>): this {
    for (const item of [...other.items]) this.add(item);
    return this;
  }

  insert(index: number, item: T): void {
    if (!this.locked) this.items.splice(index, 0, item);
  }

  remove(item: T): void {
    this.removeAt(this.items.indexOf(item));
  }

  removeAt(index: number): T | null {
    if (this.locked || !this.has(index)) return null;
    return this.items.splice(index, 1)[0]!;
  }

  removeRange(index: number, count: number): void {
    if (!this.locked) this.items.splice(index, count);
  }

  pop(): T | null {
    return this.removeAt(this.items.length - 1);
  }

  shift(): T | null {
    return this.removeAt(0);
  }

  clear(): void {
    if (!this.locked) this.items.length = 0;
  }

  get(index: number): T | null {
    return this.has(index) ? this.items[index]! : null;
  }

  set(index: number, item: T): void {
    if (!this.locked && this.has(index)) this.items[index] = item;
  }

  /** The elements from start up to end; with a start outside the list, the list itself. */
  getValues(start = 0, end = 0): List<T> {
    if (!this.has(start)) return this;
    return List.of(this.items.slice(start, end <= 0 ? undefined : end));
  }

  indexOf(item: T): number {
    return this.items.indexOf(item);
  }

  lastIndexOf(item: T): number {
    return this.items.lastIndexOf(item);
  }

  contains(item: T): boolean {
    return this.items.includes(item);
  }

  getIndexByFunc(test: (item: T, index: number) => boolean): number {
    return this.items.findIndex(test);
  }

  getAnyValidValue(): T | undefined {
    return this.items.find((item) => item != null);
  }

  getRandom(): T | null {
    return this.get(Math.floor(Math.random() * this.items.length));
  }

  forEach(callback?: (item: T, index: number) => void): void {
    if (callback) for (let i = 0; i < this.items.length; i++) callback(this.items[i]!, i);
  }

  some(test?: (item: T, index: number) => boolean): boolean {
    return !!test && this.items.some((item, i) => test(item, i) === true);
  }

  map<R>(convert?: (item: T, index: number) => R): List<R> {
    return convert ? List.of(this.items.map((item, i) => convert(item, i))) : new List<R>();
  }

  filter(test: (item: T, index: number) => boolean): List<T> {
    return List.of(this.items.filter((item, i) => test(item, i)));
  }

  concat(other: List<T>): List<T> {
    return List.of([...this.items, ...other.items]);
  }

  clone(): List<T> {
    return List.of(this.items);
  }

  getArray(): T[] {
    return [...this.items];
  }

  cloneJsList(): T[] {
    return [...this.items];
  }

  /** Sorts by value, smallest first, unless a comparison is given. */
  sort(compare: (a: T, b: T) => number = this.defaultCompare): this {
    if (!this.locked) this.items.sort(compare);
    return this;
  }

  reverse(): this {
    if (!this.locked) this.items.reverse();
    return this;
  }

  /** An absent field counts as 0. */
  SortBy(type: SortType, field: keyof T & string): this {
    return this.sort((a, b) => type * (Number(a[field] ?? 0) - Number(b[field] ?? 0)));
  }

  defaultCompare(a: T, b: T): number {
    if (a > b) return 1;
    return a < b ? -1 : 0;
  }

  setReadonly(value: boolean): this {
    this.locked ||= value;
    return this;
  }

  private has(index: number): boolean {
    return index >= 0 && index < this.items.length;
  }
}
