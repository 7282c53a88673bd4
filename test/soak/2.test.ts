import { testSoaks } from "../support/everySoak";

testSoaks(1, 3);
