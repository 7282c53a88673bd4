import { BagModule } from "@/module/bag/BagModule";
import { PlayerModule } from "@/module/player/PlayerModule";
import { WalletModule } from "@/module/wallet/WalletModule";
import type { Player } from "../../server/Player";

const amounts = (codes: Iterable<string>, held: (code: number) => number): Record<string, number> =>
  Object.fromEntries([...codes].map((code) => [code, held(Number(code))]));

/** What the client believes to hold, and what the server says. */
export function bothHoldings({ playerId, name, holdings }: Player): [client: object, server: object] {
  const { level, exp, money, items } = holdings;
  const { playerInfo } = PlayerModule.Ins;
  const client = {
    playerId: playerInfo?.playerId,
    name: playerInfo?.name,
    level: playerInfo?.level,
    exp: playerInfo?.exp,
    money: amounts(Object.keys(money), (code) => WalletModule.Ins.getCurrency(code)),
    items: amounts(new Set([...Object.keys(items), ...BagModule.Ins.allItems.getArray().map(({ code }) => String(code))]), (code) =>
      BagModule.Ins.getItemNumByID(code),
    ),
  };
  return [client, { playerId, name, level, exp, money, items }];
}
