export { sections as default } from "./sections";
