import { kinds } from "./waters";

export default Object.values(kinds).map(({ type, name, sign }) => ({ type, name, taskIcon: `fish/${sign}` }));
