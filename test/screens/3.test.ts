import { testScreens } from "../support/everyScreen";

testScreens(2, 4);
