import { openEvery } from "../support/everyScreen";

openEvery(0, 4);
