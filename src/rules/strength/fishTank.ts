import { tankAttrs, uuidsIn } from "../fishTank";
import type { HeroBonusRule } from "../heroBonus";

/** The fish in a hero's own tank. */
const fishTank: HeroBonusRule = ({ uuid }, { fishes = [], fishTanks = [], breeder = 0 }, rows) => {
  const tank = uuid ? [...fishTanks].find(({ heroUuid }) => heroUuid === uuid) : undefined;
  if (!tank) return {};
  const uuidsInTank = new Set(uuidsIn(tank));
  const fish = [...fishes].filter(({ uuid: fishUuid = "" }) => uuidsInTank.has(fishUuid));
  return { attr: tankAttrs(fish, tank.level ?? 1, breeder, rows).map(([type, value]) => [type, Math.round(value)]) };
};

export default fishTank;
