import type { BinaryReader } from "../BinaryReader";
import type { BinaryWriter } from "../BinaryWriter";
import { StreamParser } from "./StreamParser";

export class StreamNumberParser extends StreamParser<number> {
  writeToMap(writer: BinaryWriter, value: number): void {
    writer.writeNumber(value);
  }

  read(reader: BinaryReader): number {
    return reader.readNumber();
  }
}

export class StreamIntParser extends StreamParser<number> {
  writeToMap(writer: BinaryWriter, value: number): void {
    writer.writeInt(value);
  }

  read(reader: BinaryReader): number {
    return reader.readInt();
  }
}

export class StreamEnumParser extends StreamIntParser {}

export class StreamBooleanParser extends StreamParser<boolean> {
  writeToMap(writer: BinaryWriter, value: boolean): void {
    writer.writeBoolean(value);
  }

  read(reader: BinaryReader): boolean {
    return reader.readBoolean();
  }
}

export class StreamStringParser extends StreamParser<string> {
  writeToMap(writer: BinaryWriter, value: string): void {
    writer.writeString(value);
  }

  read(reader: BinaryReader): string {
    return reader.readString();
  }
}
