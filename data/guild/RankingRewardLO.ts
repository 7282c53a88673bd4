import { ROUND_SECONDS, ROUNDS } from "@/rules/guildWar";
import { DAY } from "@/rules/serverZone";
import { places } from "../arena/places";
import { share } from "../hangup/stages";

/** Seasons of the war a day. */
const SEASONS = DAY / (ROUNDS * ROUND_SECONDS);
const [OF_GUILD, OF_PLAYER] = [23, 184];

const souls = share(4015, 1, { times: SEASONS, goods: [1, 12, 0.1] });
const ofPeak = souls.map(([type, code, num]): [number, number, number] => [type, code, 2 * num]);

export default [...places(18, OF_GUILD, souls), ...places(25, OF_PLAYER, souls), ...places(19, OF_GUILD, ofPeak), ...places(24, OF_PLAYER, ofPeak)];
