export { reformSkills as default } from "./treasures";
