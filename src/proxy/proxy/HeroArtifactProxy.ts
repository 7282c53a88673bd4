import { proxy } from "../proxy";

export class HeroArtifactProxy extends proxy("HeroArtifact", {}) {}
