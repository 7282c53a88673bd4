import { soakEvery } from "../support/everySoak";

soakEvery(2, 3);
