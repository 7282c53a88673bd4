import { FishLO } from "@/config/fishing";
import { ItemLO } from "@/config/item";
import type { Attribute } from "@/config/table";
import { ModifyBagP_Bag_S2C } from "@/proxy/proto/BagProto";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type * as FishingProto from "@/proxy/proto/FishingProto";
import { EFishingResult_Fishing_Enum as Result } from "@/proxy/proto/FishingProto";
import { EPropType_Prop_Enum as Kind } from "@/proxy/proto/PropProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { bitingFish, calFishingWaitTime, FisherAttr, FULL_RATE, raiseLevel } from "@/rules/fishing";
import { pick } from "../chance";
import { countDeed } from "../deeds";
import { ErrorCode, refuse } from "../errors";
import type { Handlers } from "../Family";
import { fishRecord, heldFish, newFish } from "../holdings/fish";
import { buyMore } from "../payment/prices";
import { changeHoldings } from "../Player";
import { randomInt } from "../random";
import { settle } from "../settle";
import { constant, row, rows } from "../tables";
import { boxedFish } from "./box";
import { attrsOf, type Fisher, fisher, powerInfo, systemInfo } from "./fisher";

/** Weights of bites, by colour from white to legendary. */
const BITES = [4600, 2800, 1400, 700, 300, 120, 25];
/** Percent of fish that get away, by colour. */
const LOSSES = [2, 4, 8, 13, 20, 30, 40];
/** From this colour on, lost fish mostly break the line. */
const HEAVY_COLOR = 5;

/** The fish that bites, and whether it's caught. */
function bite(state: Fisher, attrs: ReadonlyMap<number, number>): { config: FishLO; result: Result } {
  if (state.next) return { config: row(FishLO, state.next), result: Result.Success };
  const share = (type: number): number => (attrs.get(type) ?? 0) / FULL_RATE;
  const weightOf = ({ color }: FishLO): number => Math.ceil(BITES[color - 1]! * (1 + share(FisherAttr.Luck)) ** (color - 1));
  const config = pick(bitingFish(state.sceneId, state.level, rows), weightOf);
  const strainsLine = randomInt(10) < (config.color >= HEAVY_COLOR ? 7 : 4);
  const lossPercent = LOSSES[config.color - 1]! * (1 - Math.min(share(strainsLine ? FisherAttr.Line : FisherAttr.Hook), 0.9));
  if (randomInt(10_000) >= lossPercent * 100) return { config, result: Result.Success };
  return { config, result: strainsLine ? Result.Break : Result.Escape };
}

const baitAttrs = (code: number): Attribute[] => JSON.parse(row(ItemLO, code).effect || "[]") as Attribute[];

export const casts: Handlers<typeof FishingProto> = {
  GetFishingSystemInfo: (_message, { player, world }) => ({ fishingInfo: systemInfo(fisher(player, world)) }),
  GetFishList: (_message, { player }) => ({ fishes: heldFish(player).map(fishRecord) }),
  GetPowerInfo: (_message, { player, world }) => ({ powerInfo: powerInfo(fisher(player, world)) }),

  GetFishingHistoryInfo: (_message, { player, world }) => ({
    historyInfos: Object.entries(fisher(player, world).history).map(([code, record]) => ({ code: Number(code), ...record })),
  }),

  /** The fish is the player's at once, whatever becomes of the reply. */
  Fishing(_message, session) {
    const { player, world } = session;
    const state = fisher(player, world);
    if (world.now < state.castDt) refuse(ErrorCode.StillFishing);
    if (state.power <= 0) refuse(ErrorCode.Limit);
    if (boxedFish(player).length >= constant("FishingBoxMaxSize")) refuse(ErrorCode.Limit);
    const attrs = attrsOf(state);
    for (const [type, value] of baitAttrs(state.bait)) attrs.set(type, (attrs.get(type) ?? 0) + value);
    const attr = (type: number): number => attrs.get(type) ?? 0;
    const isFree = state.bait === constant("FishingNormalBait");
    if (!isFree && !player.holdings.items[state.bait]) refuse(ErrorCode.LackItem);
    if (!isFree && randomInt(FULL_RATE) >= attr(FisherAttr.Thrift)) {
      session.push(ModifyBagP_Bag_S2C, settle(player, [[Entity.EEntityTypeItem, state.bait, 1]]));
    }

    const { config, result } = bite(state, attrs);
    const hooked = newFish(config, { size: attr(FisherAttr.Size), attr: attr(FisherAttr.Vigour) });
    const isCaught = result === Result.Success;
    const fish = fishRecord(isCaught ? hooked : { ...hooked, uuid: "" });
    const { waitTime, pullTime } = calFishingWaitTime({ fishingInfo: { fish } }, rows);
    Object.assign(state, { power: state.power - 1, times: state.times + 1, castDt: world.now + waitTime + pullTime, next: 0 });
    countDeed(session, When.FishingConsumeStrength);
    if (!isCaught) return { result, fishingInfo: { ...systemInfo(state), fish } };
    changeHoldings(player, { fish: [...heldFish(player), hooked] });
    const { num = 0, size = 0 } = state.history[config.code] ?? {};
    const record = { num: num + 1, size: Math.max(size, hooked.size) };
    state.history[config.code] = record;
    const exp = Math.round((config.fishExp ?? 0) * (1 + attr(FisherAttr.Experience) / FULL_RATE));
    Object.assign(state, raiseLevel(state.level, state.exp + exp, state.passed, rows));
    countDeed(session, When.SucceedFish);
    return { result, newHistoryInfo: { code: config.code, ...record }, fishingInfo: { ...systemInfo(state), fish } };
  },

  UseBait({ code = 0 }, { player, world }) {
    const state = fisher(player, world);
    const isBait = (row(ItemLO, code).type as Kind) === Kind.EPropTypeFishBait;
    if (!isBait) refuse(ErrorCode.BadRequest);
    if (code !== constant("FishingNormalBait") && !player.holdings.items[code]) refuse(ErrorCode.LackItem);
    state.bait = code;
    return { bait: code };
  },

  BuyPower({ num = 0 }, { player, world }) {
    const state = fisher(player, world);
    const clientCost = buyMore(player, state, Feature.FishPower, num, constant("FishingBuyPowerLimit"));
    state.power += num * constant("FishingBuyPower");
    return { clientCost, powerInfo: powerInfo(state) };
  },
};
