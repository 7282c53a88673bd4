import { bird } from "@/rules/activity/skillGames";
import { game } from "../activity/game";

export default [game(bird, 200)];
