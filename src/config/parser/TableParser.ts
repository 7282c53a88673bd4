import { Listener } from "@/extension/eventListener/Listener";
import type { BinaryReader } from "@/extension/stream/BinaryReader";
import { type IUpdate, UpdateMgr } from "@/extension/update/UpdateMgr";
import { ConfigParserOutVo } from "../ConfigParserOutVo";
import type { AnyTable } from "../table/define";
import { ConifgParserEventType } from "./ConifgParserEventType";
import { type BundleHeader, NotMatch, readBundleHeader, readTableHeader } from "./layout";

/** Cost units that a frame may spend: at most 2 ms on a desktop computer. */
const FRAME_BUDGET = 30_000;

/** Loads the tables of a bundle into their record classes, over several frames or on first use. */
export abstract class TableParser extends Listener implements IUpdate {
  private steps: Iterator<number> | undefined;

  /** The bundle's tables, in its order. */
  protected abstract readonly tables: readonly AnyTable[];

  /** Called after all tables are loaded. */
  protected abstract done(header: BundleHeader): void;

  /** Parses the bundle over several frames. Events report the progress and the end. */
  parse(reader: BinaryReader, budget = FRAME_BUDGET): void {
    this.stop();
    for (const table of this.tables) table.state.reset();
    this.steps = this.slices(reader, budget);
    UpdateMgr.Ins.addUpdateHandler(this);
  }

  stop(): void {
    if (this.steps) UpdateMgr.Ins.removeUpdateHandler(this);
    this.steps = undefined;
  }

  /** Loads the bundle at once. Each table is parsed on first use. */
  writeBinaryDataWhenRead(reader: BinaryReader): void {
    const header = readBundleHeader(reader, this.tables);
    for (const table of this.tables) {
      const { size, count } = readTableHeader(reader, table);
      table.init(reader, size, count);
    }
    this.done(header);
  }

  onUpdate(): void {
    try {
      const { done, value } = this.steps!.next();
      if (!done) return this.dispatchEvent(ConifgParserEventType.Progress, value);
      this.stop();
    } catch (error) {
      this.stop();
      this.logError("配置解析失败", error);
      return this.dispatchEvent(error instanceof NotMatch ? ConifgParserEventType.TsNotMatch : ConifgParserEventType.ReadTabelError, error);
    }
    this.dispatchEvent(ConifgParserEventType.Complete);
  }

  /** Yields once per frame, with the fraction read so far. */
  private *slices(reader: BinaryReader, frameBudget: number): Generator<number, void> {
    const out = new ConfigParserOutVo();
    const header = readBundleHeader(reader, this.tables);
    let budget = frameBudget;
    for (const table of this.tables) {
      let { size, count } = readTableHeader(reader, table);
      const end = reader.offset + size;
      do {
        if (budget <= 0) {
          yield reader.offset / reader.length;
          budget = frameBudget;
        }
        table.parse(reader, budget, count, out);
        count -= out.doCount;
        budget -= out.doRow;
      } while (count > 0 && reader.offset <= end);
      if (reader.offset !== end) throw new RangeError(`the rows of ${table.name} end at ${reader.offset}, not ${end}`);
    }
    this.done(header);
  }
}
