import { proxy } from "../proxy";

export class CrystalTowerProxy extends proxy("CrystalTower", {}) {}
