export { events as default } from "./chapters";
