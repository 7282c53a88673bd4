// What story scenes are put together from. Roles go by the code of their appearance; 0 is the player. Places are in units from the
// middle of the screen, x to the right and y upwards.
import type * as Nodes from "@/module/story/behavior";

type Kind = keyof typeof Nodes;
type Fields<K extends Kind> = (typeof Nodes)[K] extends abstract new () => infer N ? Partial<Omit<N, "parser" | "act" | "getCostTime">> : never;

/** A node to be made, and the texts that it shows. */
export interface Step {
  kind: Kind;
  fields: object;
  line?: string;
  options?: string[];
}
/** Scenes by their ids. */
export type Stories = Record<number, Step[]>;

const kind = <K extends Kind>(kind: K, fields: Fields<K>, line?: string, options?: string[]): Step => ({ kind, fields, line, options });

export const enter = (Role: number, X: number, Y = 0, Direction: 1 | -1 = 1): Step => kind("SCreateRoleBtNodeVo", { Role, X, Y, Direction });
export const leave = (Role: number): Step => kind("SRemoveRoleBtNodeVo", { Role });
export const run = (Role: number, X: number, Y = 0, Speed = 320): Step => kind("SMoveBtNodeVo", { Role, X, Y, Speed });
export const turn = (Role: number, Direction: 1 | -1): Step => kind("STurnAroundBtNodeVo", { Role, Direction });
export const act = (Role: number, Action: string): Step => kind("SPlayActionBtNodeVo", { Role, Action });
export const fall = (Role: number): Step => kind("SPlayActionBtNodeVo", { Role, Action: "siwang", Stay: true });
/** In the talk box, until the player taps. */
export const say = (Role: number, line: string): Step => kind("SDialogueBtNodeVo", { Role }, line);
/** What follows the last question, a line for each of its answers. */
export const reply = (Role: number, ...lines: string[]): Step => kind("SDialogueBtNodeVo", { Role }, undefined, lines);
/** In a bubble. */
export const mutter = (Role: number, line: string, Duration = 2): Step => kind("STalkBtNodeVo", { Role, Duration }, line);
export const ask = (Role: number, line: string, ...options: string[]): Step => kind("SOptBtNodeVo", { Role }, line, options);
export const look = (X: number, Y = 0, Duration = 0.6): Step => kind("SCameraMoveBtNodeVo", { X, Y, Duration });
export const zoom = (Scale: number, Duration = 0.6): Step => kind("SCameraScaleBtNodeVo", { Scale, Duration });
export const shake = (Strength = 12, Duration = 0.5): Step => kind("SCameraShakeBtNodeVo", { Strength, Duration });
