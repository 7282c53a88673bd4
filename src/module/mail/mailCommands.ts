import { orderCommand } from "../gm/orders";

orderCommand("SendSystemMail");
