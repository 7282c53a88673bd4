import { orderCommand } from "../gm/orders";

orderCommand("SetTowerLayer");
