import { openEvery } from "../support/everyScreen";

openEvery(2, 4);
