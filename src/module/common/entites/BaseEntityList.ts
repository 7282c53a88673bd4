import type { Triple } from "@/config/table";
import { List } from "@/extension/basecore/List";
import type { BinaryReader } from "@/extension/stream/BinaryReader";
import { EntityLO } from "./EntityLO";
import { type IEntityDataLoader, loaderOf } from "./entities";

/** An ordered list of entities. Tables hold thousands of lists, so the loaders are made when first asked for. */
export abstract class BaseEntityList {
  private declare readonly numbers: readonly number[];
  private declare loaders: List<IEntityDataLoader> | undefined;

  /** `numbers`: type, code and amount of each entity in turn. */
  constructor(numbers: readonly number[] = []) {
    this.numbers = numbers;
  }

  static parserData<T>(this: new (numbers: number[]) => T, reader: BinaryReader): T {
    const numbers: number[] = [];
    const count = reader.readInt();
    for (let i = 0; i < count; i++) numbers.push(reader.readInt(), reader.readInt(), reader.readLong());
    return new this(numbers);
  }

  /** In the form that the server expects. */
  get triples(): Triple[] {
    const triples: Triple[] = [];
    for (let i = 0; i < this.numbers.length; i += 3) triples.push([this.numbers[i]!, this.numbers[i + 1]!, this.numbers[i + 2]!]);
    return triples;
  }

  get entites(): List<IEntityDataLoader> {
    if (this.loaders) return this.loaders;
    const loaders = new List<IEntityDataLoader>();
    this.loaders = loaders;
    for (let i = 0; i < this.numbers.length; i += 3) {
      loaders.add(loaderOf(new EntityLO(this.numbers[i]!, this.numbers[i + 1]!, this.numbers[i + 2]!)));
    }
    return loaders;
  }

  get length(): number {
    return this.entites.length;
  }

  addEntity(loader: IEntityDataLoader): void {
    this.entites.add(loader);
  }

  addList(list: BaseEntityList): void {
    this.entites.addRange(list.entites);
  }

  /** Returns a copy with the same loaders. */
  clone(): this {
    const copy = new (this.constructor as new () => this)();
    copy.addList(this);
    return copy;
  }

  cloneJsList(): IEntityDataLoader[] {
    return this.entites.cloneJsList();
  }
}
