import { kinds } from "./waters";

export default Object.values(kinds).map(({ type, name }) => ({ type, name }));
