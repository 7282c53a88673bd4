import { bird, fruits, jumps, snake, tower } from "@/rules/activity/skillGames";
import { game } from "../activity/game";

export default [game(bird, 200), game(fruits, 20000, 3), game(snake, 1000), game(tower, 1000), game(jumps, 5000)];
