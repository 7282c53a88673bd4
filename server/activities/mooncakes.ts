import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { mooncakes } from "@/rules/activity/mooncakes";
import { oneItem } from "@/rules/activity/tries";
import { LEFT_TO_ROWS, operations } from "../activity/operations";
import { payTries, requestedTries } from "../activity/tries";
import { pick } from "../chance";
import { countDeed } from "../deeds";
import { ErrorCode, refuse } from "../errors";

/** Points for a box. */
const POINTS = 10;

export default operations(mooncakes)({
  ranked: { figure: ({ grade }) => grade, residentPace: 8 },
  operate({ config: { boxes }, data, player, world }, { eat, num }) {
    if (eat === undefined) return LEFT_TO_ROWS;
    const { item, inside } = boxes.find((box) => box.item === eat) ?? refuse(ErrorCode.BadRequest);
    const prizes = Array.from({ length: requestedTries({ num }) }, () => pick(inside, ({ weight }) => weight));
    const settled = payTries(player, oneItem(item), prizes.map(({ rewards }) => rewards));
    const points = POINTS * prizes.length;
    data.grade += points;
    countDeed({ player, world }, When.ActivityMoonCakeTimes, prizes.length);
    countDeed({ player, world }, When.ActivityMoonCakeGrade, points);
    return settled;
  },
});
