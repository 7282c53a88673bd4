import { soakEvery } from "../support/everySoak";

soakEvery(0, 3);
