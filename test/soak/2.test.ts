import { soakEvery } from "../support/everySoak";

soakEvery(1, 3);
