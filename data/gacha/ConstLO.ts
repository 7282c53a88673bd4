import { constantRows } from "../core/constants";
import { share } from "../hangup/stages";

const RECRUITING = 1702;
const DAYS = 3;
share(RECRUITING, 3, { times: 1 / DAYS });

/** Days from one free recruit to the next. */
export default constantRows({ HighGashaponFreeDays: DAYS });
