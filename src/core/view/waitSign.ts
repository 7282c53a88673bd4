import { Node } from "@/engine/Node";
import { tween } from "@/engine/Tween";
import { GameSprite } from "@/extension/game/GameSprite";

/** Seconds before the sign appears. */
const DELAY_SECONDS = 0.5;

function createPicture(source: string, size: number): Node {
  const picture = new Node();
  picture.setSize(size, size);
  picture.attach(Object.assign(new GameSprite(), { fit: true, source }));
  return picture;
}

/** Creates a sign for something that is loading. */
export function waitSign(): Node {
  const sign = new Node("waitSign");
  sign.opacity = 0;
  sign.addChild(createPicture("resources/new_ui/common/frame/tip", 170));
  const dogHead = createPicture("login/new_ui/bg/denglu_icon_goutou", 110);
  sign.addChild(dogHead);
  tween(sign).delay(DELAY_SECONDS).to(0.2, { opacity: 255 }).start();
  tween(dogHead).to(0.4, { scaleX: 1.12, scaleY: 1.12 }).to(0.4, { scaleX: 1, scaleY: 1 }).repeat().start();
  return sign;
}
