import { ClassUtils } from "../../basecore/ClassUtils";
import type { BinaryReader } from "../BinaryReader";
import type { BinaryWriter } from "../BinaryWriter";
import { StreamParser } from "./StreamParser";

type Parts = Record<string, number>;

/** A small value of a few numbers; a plain record where its class isn't registered. */
abstract class StreamPartsParser extends StreamParser<Parts> {
  protected abstract readonly name: string;
  protected abstract readonly parts: readonly string[];

  writeToMap(writer: BinaryWriter, value: Parts): void {
    for (const part of this.parts) writer.writeNumber(value[part]);
  }

  read(reader: BinaryReader): Parts {
    const value = ClassUtils.getIns<Parts>(this.name) ?? {};
    for (const part of this.parts) value[part] = reader.readNumber();
    return value;
  }
}

export class StreamVector2Parser extends StreamPartsParser {
  protected readonly name = "Vector2";
  protected readonly parts = ["x", "y"];
}

export class StreamVector3Parser extends StreamPartsParser {
  protected readonly name = "Vector3";
  protected readonly parts = ["x", "y", "z"];
}

export class StreamColor extends StreamPartsParser {
  protected readonly name = "Color";
  protected readonly parts = ["r", "g", "b", "a"];
}
