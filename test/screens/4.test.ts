import { openEvery } from "../support/everyScreen";

openEvery(3, 4);
