import { constantRows } from "../core/constants";
import { share } from "../hangup/stages";

const [FRIENDS, DIAMOND, FRIENDSHIP] = [801, 1, 11];

export default constantRows({
  /** Energy up to which it comes back by itself, and the seconds for one point. */
  FriendPowerMax: 30,
  FriendRecoverPowerCD: 600,
  /** What a purchase brings, and how many there are a day. */
  FriendBuyPower: 10,
  FriendBuyPowerLimit: 5,
  /** Energy to take a dish, to disturb a homeland and to clean one. */
  FriendRobCansPower: 5,
  FriendDisturbUsePower: 3,
  FriendClearHomeUsePower: 2,
  FriendDailyDisturbTimes: 10,
  /** Homelands of others that a player can clean in a day; the own one always. */
  FriendDailyClearTimes: 10,
  /** A homeland without damage. */
  FriendEnviromentHpMax: 100,
  /** Advertisements a day, and seconds between two. */
  FriendOpenCanAdTimes: [5, 600],
  /** Seconds between two free recommendations, and the price of another one. */
  FriendFreeRefreshInterval: 60,
  FriendRefreshCosts: [[1, DIAMOND, 10]],
  /** For each heart that comes. */
  FriendHeartReward: share(FRIENDS, 1.3, { times: 20, goods: [1, FRIENDSHIP, 0.2] }),
  /** Stages whose end opens the places for pets; a sixth would find no work. */
  FriendPetSlots: [33, 36, 40, 44, 50],
  /** Energy to catch a pet, or to rebel. */
  FriendPetCatchPower: 5,
  FriendPetMailCount: 100,
  FriendCanRecordMaxCount: 100,
  /** Seconds that a record can be read. */
  FriendCanRecordExpire: 604800,
});
