// Teams: the sign of a captain, and of a free place.
import { icon, type Pictures } from "../kit";

export default {
  "TeamExpedition/new_ui/": { captain: icon("crown", 48), add: icon("plus", 80) },
} satisfies Pictures;
