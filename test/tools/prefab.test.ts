import { readFileSync } from "node:fs";
import { expect, test } from "vitest";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { BasePanel } from "@/core/view/BasePanel";
import { EditBox } from "@/engine/components/EditBox";
import { Node } from "@/engine/Node";
import { makePrefab } from "@/engine/Prefab";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { LogMgr } from "@/extension/log/LogMgr";
import { bind, bindElements } from "@/extension/view/ResBase";
import { firstPrefab } from "../../tools/prefab";
import { FakeFiles } from "../support/FakeFiles";

@RefClass
class KennelItem extends bind(BaseComponent, { btn_go: CommonButtonComponent, lb_text: GameLabel }) {}

test("a screen and the items of its list find in the first prefab all that they bind", async () => {
  const children = {
    btn_close: GameButton,
    btn_ok: CommonButtonComponent,
    lb_name: GameLabel,
    icon: GameSprite,
    name: EditBox,
    box: Node,
    list: ScrollerListComponent,
  };
  class NewPanel extends bind(BasePanel, children) {}
  const data = firstPrefab(NewPanel, [KennelItem]);
  const shared = ["dialog", "close_button", "button", "input", "row", "scroller_list"];
  const files = shared.map((name) => [`prefabs/common/${name}`, "json"] as const);
  const texts = files.map(([path]) => [`resources/${path}.json`, readFileSync(`assets/resources/${path}.json`, "utf8")]);
  new FakeFiles({
    "resources/index.json": { files: Object.fromEntries(files), textures: [], frames: {} },
    ...(Object.fromEntries(texts) as object),
  });

  const faults: unknown[] = [];
  LogMgr.sink = (_, values) => void faults.push(values);
  const node = (await makePrefab(data)).instantiate();
  bindElements(new NewPanel(), node);
  expect(node.find("list")!.getComponent(ScrollerListComponent)!.item!.getComponent(KennelItem)!.ui.btn_go.node.name).toBe("btn_go");
  expect(faults).toEqual([]);
});
