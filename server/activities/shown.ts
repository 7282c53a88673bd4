import { shown } from "@/rules/activity/shown";
import { operations } from "../activity/operations";

export default operations(shown)({ begin: () => ({ isShown: true }) });
