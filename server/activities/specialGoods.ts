import { specialGoods } from "@/rules/activity/specialGoods";
import { operations } from "../operations";

export default operations(specialGoods)({ begin: () => ({ isShown: true }) });
