import { valentine } from "@/rules/activity/valentine";
import { operations } from "../activity/operations";

export default operations(valentine)({
  begin: () => ({ sent: 0 }),
  ranked: { by: ({ sent }) => sent, perStage: 0.5 },
  took: ({ data }, _row, num) => void (data.sent = (data.sent ?? 0) + num),
});
