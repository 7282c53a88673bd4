import { install } from "@/rules/activity/install";
import { operations } from "../activity/operations";

export default operations(install)({
  begin: () => ({ targeted: [] }),
});
