import { expect, test } from "vitest";
import { Node } from "@/engine/Node";
import { Prefab } from "@/engine/Prefab";
import { LogMgr } from "@/extension/log/LogMgr";
import { PoolManager } from "@/module/GameHall/miniGame/miniGameSaveGoat/utils/PoolManager";

test("pieces that are put back serve again, also for a name that has no pool yet", () => {
  const pool = PoolManager.ins;
  const told: unknown[] = [];
  LogMgr.sink = (_level, values) => void told.push(...values);
  expect(pool.getNode("piece")).toBeUndefined();
  expect(told).toEqual(["Pool invalid prefab name = piece"]);
  pool.setPrefab("piece", new Prefab({}));
  const layer = new Node("layer");
  const piece = pool.getNode("piece", layer, { x: 3, y: 4 })!;
  expect([piece.parent, piece.x, piece.y]).toEqual([layer, 3, 4]);
  pool.putNode(piece);
  expect(piece.parent).toBeNull();
  expect(pool.copyNode(new Node("piece"))).toBe(piece);
  pool.putNode(piece);
  pool.clearPool("piece");
  expect([piece.isValid, pool.getNode("piece")!.isValid]).toEqual([false, true]);
});
