// Teams: the sign of a captain.
import { icon, type Pictures } from "../kit";

export default {
  "TeamExpedition/new_ui/": { captain: icon("crown", 48) },
} satisfies Pictures;
