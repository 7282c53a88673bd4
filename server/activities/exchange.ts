import { exchange } from "@/rules/activity/exchange";
import { operations } from "../operations";
import { tally } from "../tally";

export default operations(exchange)({
  begin: () => ({ targeted: [] }),
  took: ({ data }, { id }, num) => tally(data.targeted, id, num),
});
