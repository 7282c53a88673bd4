import { testScreens } from "../support/everyScreen";

testScreens(0, 4);
