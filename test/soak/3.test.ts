import { testSoaks } from "../support/everySoak";

testSoaks(2, 3);
