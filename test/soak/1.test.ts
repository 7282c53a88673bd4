import { testSoaks } from "../support/everySoak";

testSoaks(0, 3);
