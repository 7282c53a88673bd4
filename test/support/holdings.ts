import type { Fill } from "@/extension/socket/fields";
import { BagModule } from "@/module/bag/BagModule";
import { HeroModule } from "@/module/hero/HeroModule";
import { PlayerModule } from "@/module/player/PlayerModule";
import { WalletModule } from "@/module/wallet/WalletModule";
import type { Hero_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { heroRecords, powerOf } from "../../server/hero/heroes";
import type { Player } from "../../server/Player";

const amounts = (codes: Iterable<string>, held: (code: number) => number): Record<string, number> =>
  Object.fromEntries([...codes].map((code) => [code, held(Number(code))]));

const heroes = (records: Iterable<Fill<Hero_GameDef_S2C>>): object =>
  Object.fromEntries(
    Array.from(records, ({ uuid, code, level, sectionLevel = 0, pos = 0, fightCap }) => [uuid, [code, level, sectionLevel, pos, fightCap]]),
  );

/** Returns what the player holds, according to the client and to the server. */
export function bothHoldings(player: Player): [client: object, server: object] {
  const { playerId, name, holdings } = player;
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
    heroes: heroes(HeroModule.Ins.heroList),
    power: playerInfo?.fightCap,
  };
  const held = { money: { ...money }, items: { ...items }, heroes: heroes(heroRecords(player)), power: powerOf(player) };
  return [client, { playerId, name, level, exp, ...held }];
}
