import { valentine } from "@/rules/activity/valentine";
import { operations } from "../activity/operations";

export default operations(valentine)({
  ranked: { by: ({ sent }) => sent, perStage: 0.5 },
  took: ({ data }, _row, num) => void (data.sent += num),
});
