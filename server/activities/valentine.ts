import { valentine } from "@/rules/activity/valentine";
import { operations } from "../activity/operations";

export default operations(valentine)({
  ranked: { figure: ({ sent }) => sent, residentPace: 0.5 },
  onClaim({ data }, _row, num) {
    data.sent += num;
  },
});
