import { pools } from "./pools";

export default pools.flatMap(([pool, entries]) => entries.map((entry, i) => ({ id: pool * 100 + i, pool, ...entry })));
