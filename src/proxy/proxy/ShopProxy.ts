import { proxy } from "../proxy";

export class ShopProxy extends proxy("Shop", {}) {}
