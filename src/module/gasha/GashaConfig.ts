import { GashaponEntryLO } from "@/config/gashapon";
import { GashaponType_Common_Enum as Type } from "@/proxy/proto/CommonProto";

interface GashaponKind {
  /** Ids of the table rows for one draw and for ten. */
  readonly Once: number;
  readonly Ten: number;
  readonly Type: Type;
}

const kind = (type: Type): GashaponKind => {
  const entry = (times: number): number =>
    GashaponEntryLO.rows.find((row) => row.type === type && row.times === times)?.code ?? 0;
  return {
    Type: type,
    get Once() {
      return entry(1);
    },
    get Ten() {
      return entry(10);
    },
  };
};

/** The ways to recruit. */
export const GashaponConfig = { Low: kind(Type.Lower), High: kind(Type.High), Race: kind(Type.Race), Friend: kind(Type.Friend) };

export const kindOf = (type: Type): GashaponKind | undefined => Object.values(GashaponConfig).find((one) => one.Type === type);
