import { RefClass } from "@/extension/basecore/ClassUtils";
import { HeroGetView } from "./HeroGetView";

/** The same view under another name, by which nothing opens it yet. */
@RefClass
export class NewHeroGetView extends HeroGetView {}
