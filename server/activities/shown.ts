import { shown } from "@/rules/activity/shown";
import { operations } from "../operations";

export default operations(shown)({ begin: () => ({ isShown: true }) });
