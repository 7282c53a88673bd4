import { openEvery } from "../support/everyScreen";

openEvery(1, 4);
