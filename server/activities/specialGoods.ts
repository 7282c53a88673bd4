import { specialGoods } from "@/rules/activity/specialGoods";
import { operations } from "../activity/operations";

export default operations(specialGoods)({ begin: () => ({ isShown: true }) });
