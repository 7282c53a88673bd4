import { testScreens } from "../support/everyScreen";

testScreens(3, 4);
