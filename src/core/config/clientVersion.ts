import { PreloadConfigParser } from "@/config/parser/PreloadConfigParser";
import { AgentConfig } from "../agent/AgentConfig";

/** The version that the login screen shows and the game server is told. */
export function clientVersionText(): string {
  const { numC, baoNum, numR } = AgentConfig.Ins;
  return `[C${numC}.${baoNum}_R${numR}_N${PreloadConfigParser.branch ?? ""}${PreloadConfigParser.version}]`;
}
