import { proxy } from "../proxy";

export class EquipProxy extends proxy("Equip", {}) {}
