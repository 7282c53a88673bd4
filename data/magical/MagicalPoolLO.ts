import { entries } from "./treasures";

export default entries.map(({ id, pool }) => ({ id, poolId: pool }));
