import { install } from "@/rules/activity/install";
import { operations } from "../operations";

export default operations(install)({
  begin: () => ({ targeted: [] }),
});
