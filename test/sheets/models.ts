import type { Node } from "@/engine/Node";
import type { NodeData } from "@/engine/Prefab";
import { ROLE_ACTION, RoleSpine } from "@/extension/game/RoleSpine";
import type { Sheet } from "../support/sheets";

const role = (name: string, settings: Partial<RoleSpine> = {}): [NodeData, (node: Node) => void] => [
  {
    size: [200, 270],
    children: { role: { at: [0, -125], RoleSpine: { source: `model/${name}/${name}`, defaultAction: ROLE_ACTION.DJ } } },
  },
  (node) => Object.assign(node.find("role")!.getComponent(RoleSpine)!, settings),
];

export default {
  stands: role("1001"),
  runs: [role("1002")[0], (node) => node.find("role")!.getComponent(RoleSpine)!.playAction(ROLE_ACTION.PB)],
  attacks: [role("1003")[0], (node) => node.find("role")!.getComponent(RoleSpine)!.playAction(ROLE_ACTION.GJ)],
  flipped: role("1004", { isFlipX: true }),
  smaller: role("1005", { scale: 0.6 }),
  grey: [{ ...role("1006")[0], GrayEffect: {} }, role("1006")[1]],
  "an effect": { size: [150, 150], GameSpine: { source: "hangup/spine/menu/bag", defaultAnimation: "daiji" } },
  "nobody made it": role("nobody"),
} satisfies Sheet;
