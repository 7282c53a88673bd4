import { AvatarLO } from "@/config/hero";
import { SummonerDermaLO } from "@/config/summoner";
import { SummonerModule } from "./SummonerModule";

/** The skin that every trainer begins with. */
const startSkin = (): number => SummonerDermaLO.store.getValues().getArray().find(({ startDerma }) => startDerma)?.code ?? 0;

const look = (): AvatarLO | null => AvatarLO.get(SummonerModule.Ins.info?.dermaCode || startSkin());

export const SummonerUtils = {
  /** Of the worn skin. */
  getSummonerModel: (): string => look()?.model ?? "",
  getSummonerScale: (): number => (look()?.size ?? 100) / 100,
};
