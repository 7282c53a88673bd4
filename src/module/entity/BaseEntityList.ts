import { List } from "@/extension/basecore/List";
import type { BinaryReader } from "@/extension/stream/BinaryReader";
import { EntityLO } from "./EntityLO";
import { type IEntityDataLoader, loaderOf } from "./entities";

/** An ordered list of entities. Table rows hold thousands, so the loaders are made when first asked for. */
export abstract class BaseEntityList {
  private loaders: List<IEntityDataLoader> | undefined;

  constructor(private readonly triples: readonly EntityLO[] = []) {}

  static parserData<T>(this: new (triples: EntityLO[]) => T, reader: BinaryReader): T {
    const triples: EntityLO[] = [];
    for (let left = reader.readInt(); left > 0; left--) triples.push(EntityLO.parserData(reader));
    return new this(triples);
  }

  get entites(): List<IEntityDataLoader> {
    return (this.loaders ??= List.of(this.triples.map(loaderOf)));
  }

  get length(): number {
    return this.entites.length;
  }

  addEntity(loader: IEntityDataLoader): void {
    this.entites.add(loader);
  }

  addList(other: BaseEntityList): void {
    this.entites.addRange(other.entites);
  }

  cloneJsList(): IEntityDataLoader[] {
    return this.entites.cloneJsList();
  }
}
