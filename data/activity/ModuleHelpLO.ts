import { featureOf } from "./running";
import { runs } from "./runs";

/** What comes before the first title has none: the first line isn't one. */
const sections = (help: string): string => (help.startsWith("<@title>") ? help : `<@title>\n${help}`);

export default runs.flatMap(({ code, help }) => (help ? { id: featureOf(code), content: sections(help) } : []));
