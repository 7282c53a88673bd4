// As `start`, with pages that follow each change of the code.
import { devPages } from "./client";
import start from "./start";

export default (options: string[]): Promise<void> => start(options, devPages);
