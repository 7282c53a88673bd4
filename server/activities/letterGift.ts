import { EMailType_Mail_Enum as Letter } from "@/proxy/proto/MailProto";
import { letterGift } from "@/rules/activity/letterGift";
import { operations } from "../activity/operations";
import { sendMail } from "../mails";

export default operations(letterGift)({
  operate: ({ rows }) => rows,
  onClaim({ config, data, now, player, world }) {
    data.eventDt = now;
    const text = { theme: "福利到啦", text: "这是为你准备的福利，请查收。" };
    sendMail(world, player, { key: Letter.EMailTypeSystem, ...text, attachs: [...config.t_reward], days: 30 });
  },
});
