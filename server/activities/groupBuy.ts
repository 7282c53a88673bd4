import { groupBuy } from "@/rules/activity/groupBuy";
import { DAY } from "@/rules/serverZone";
import { LEFT_TO_ROWS, operations, type PlayerActivity } from "../activity/operations";
import { ErrorCode, refuse } from "../errors";
import { baseInfo } from "../profile";
import { shared } from "../shared";

/** Buyers in the current run, by server. */
const purchases = shared("GroupBuying", (): Record<number, { startDt: number; buyers: number[] }> => ({}));
/** Number of buyers whose pictures are shown. */
const HEADS = 3;

function buyersOf({ player, world, startDt }: Pick<PlayerActivity<typeof groupBuy>, "player" | "world" | "startDt">): number[] {
  const { serverId } = player;
  const byServer = purchases(world);
  if (byServer[serverId]?.startDt !== startDt) byServer[serverId] = { startDt, buyers: [] };
  return byServer[serverId].buyers;
}

export default operations(groupBuy)({
  /** Residents join in the course of the day. */
  refresh(activity) {
    const { data, player, world, now, startDt } = activity;
    const residents = world.residentsOf(player.serverId);
    const joinedResidents = residents.slice(0, Math.floor((residents.length * (now - startDt)) / DAY) + 1);
    const players = buyersOf(activity).flatMap((id) => world.playerOf(id) ?? []);
    const buyers = [...joinedResidents, ...players];
    Object.assign(data, { buyCount: buyers.length, baseInfos: buyers.slice(-HEADS).map((buyer) => baseInfo(buyer, world)) });
  },
  /** The price may have dropped since the player saw it, but not risen. */
  operate({ rows: [gift] }, { id, price }) {
    if (id !== gift!.id) return LEFT_TO_ROWS;
    const { price: currentPrice } = gift!.args as { price: number };
    if (typeof price !== "number" || price < currentPrice) refuse(ErrorCode.NotReached);
    return [gift!];
  },
  onClaim(activity, { id }, num) {
    const { data, config: { group }, player } = activity;
    data.targeted[id] = (data.targeted[id] ?? 0) + num;
    const buyers = buyersOf(activity);
    if (id !== group.id || buyers.includes(player.playerId)) return;
    buyers.push(player.playerId);
    data.buyCount++;
  },
});
