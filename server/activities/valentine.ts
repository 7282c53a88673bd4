import { valentine } from "@/rules/activity/valentine";
import { operations } from "../activity/operations";

export default operations(valentine)({
  ranked: { figure: ({ sent }) => sent, perStage: 0.5 },
  onClaim({ data }, _row, num) {
    data.sent += num;
  },
});
