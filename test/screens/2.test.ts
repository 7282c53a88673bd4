import { testScreens } from "../support/everyScreen";

testScreens(1, 4);
