import { Node } from "@/engine/Node";
import { tween } from "@/engine/Tween";
import { GameSprite } from "@/extension/game/GameSprite";

/** Seconds before the sign appears. */
const PATIENCE = 0.5;

/** Creates a sign for something that is loading. */
export function waitSign(): Node {
  const sign = new Node("waitSign");
  sign.opacity = 0;
  for (const [source, size] of [["resources/new_ui/common/frame/tip", 170], ["login/new_ui/bg/denglu_icon_goutou", 110]] as const) {
    const part = new Node();
    part.setSize(size, size);
    part.attach(Object.assign(new GameSprite(), { fit: true, source }));
    sign.addChild(part);
  }
  tween(sign).delay(PATIENCE).to(0.2, { opacity: 255 }).start();
  tween(sign.children[1]!).to(0.4, { scaleX: 1.12, scaleY: 1.12 }).to(0.4, { scaleX: 1, scaleY: 1 }).repeat().start();
  return sign;
}
