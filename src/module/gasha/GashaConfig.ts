import { GashaponEntryLO } from "@/config/gashapon";
import { GashaponType_Common_Enum as Type } from "@/proxy/proto/CommonProto";

interface GashaponKind {
  /** Ids of the table rows for one draw and for ten. */
  readonly Once: number;
  readonly Ten: number;
  readonly Type: Type;
}

const makeKind = (type: Type): GashaponKind => {
  const idFor = (times: number): number => GashaponEntryLO.rows.find((row) => row.type === type && row.times === times)?.code ?? 0;
  return {
    Type: type,
    get Once() {
      return idFor(1);
    },
    get Ten() {
      return idFor(10);
    },
  };
};

/** The ways to recruit. */
export const GashaponConfig = {
  Low: makeKind(Type.Lower), High: makeKind(Type.High), Race: makeKind(Type.Race), Friend: makeKind(Type.Friend),
};

export const kindOf = (type: Type): GashaponKind | undefined => Object.values(GashaponConfig).find((kind) => kind.Type === type);
