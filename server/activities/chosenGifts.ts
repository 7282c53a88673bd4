import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { chosenGifts, Operation } from "@/rules/activity/chosenGifts";
import { LEFT_TO_ROWS, operations } from "../activity/operations";
import { ErrorCode, refuse } from "../errors";

export default operations(chosenGifts)({
  firstData: ({ config: { t_allGift } }) => ({
    allGift: t_allGift.map(({ giftType, fixed = [] }) => ({ giftType, buyCnt: 0, gift: [...fixed] })),
  }),
  /** Resets the purchases each day; the player's choices stay. */
  onDeed({ data: { allGift } }, kind) {
    if (kind === When.LoginDay) for (const pack of allGift) pack.buyCnt = 0;
  },
  operate({ rows, data: { allGift } }, { id, giftType, giftPos, item }) {
    if (id !== Operation.Fill) return LEFT_TO_ROWS;
    const slot = rows.find((row) => row.id === giftType)?.slots.find(({ pos }) => pos === giftPos);
    const chosenItem = slot?.offers?.find((offer) => String(offer) === String(item)) ?? refuse(ErrorCode.BadRequest);
    const pack = allGift.find((record) => record.giftType === giftType)!;
    const otherSlots = (pack.gift ?? []).filter(({ pos }) => pos !== giftPos);
    pack.gift = [...otherSlots, { pos: slot!.pos, item: chosenItem }].sort((a, b) => a.pos - b.pos);
    return {};
  },
  onClaim({ data }, { id }, num) {
    const pack = data.allGift.find(({ giftType }) => giftType === id)!;
    pack.buyCnt = (pack.buyCnt ?? 0) + num;
  },
});
