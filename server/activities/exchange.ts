import { exchange } from "@/rules/activity/exchange";
import { operations } from "../operations";

export default operations(exchange)({
  begin: () => ({ targeted: [] }),
  took({ data }, { id }, num) {
    const known = data.targeted.find(({ code }) => code === id);
    if (known) known.times += num;
    else data.targeted.push({ code: id, times: num });
  },
});
