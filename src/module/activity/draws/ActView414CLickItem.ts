import { ListView } from "@/component/ui/list/ListView";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { BasePanel } from "@/core/view/BasePanel";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameSpine } from "@/extension/game/GameSpine";
import { bind } from "@/extension/view/ResBase";

interface Opening {
  /** Number of boxes: 1 or 10. */
  num: number;
  /** Called when the boxes are open or the player doesn't want to wait. */
  opened?(): void;
}

const COLUMNS = 5;
const SECONDS = { nextBox: 0.06, lastBox: 1.3 };

@RefClass
export class ActView414Box extends bind(ListItemRenderComponent<number>, { gift: GameSpine }) {
  override setData(place: number): void {
    super.setData(place);
    const { gift } = this.ui;
    gift.node.active = false;
    this.scheduleOnce(() => {
      gift.node.active = true;
      gift.restart("ui_mh_tc");
    }, place * SECONDS.nextBox);
  }
}

/** Shows boxes as they open. */
@RefClass
export class ActView414CLickItem extends bind(BasePanel, { boxes: ListView }) {
  static override readonly demo: Opening = { num: 10 };
  override isClickMaskerToClose = true;
  override skinName = "activity/prefabs/views/ActView414ClickItem";
  private opened: Opening["opened"];

  override updateView({ num, opened }: Opening): void {
    this.opened = opened;
    const { boxes } = this.ui;
    boxes.itemPrefabScale = boxes.content.itemScale = num > 1 ? 0.7 : 1;
    boxes.content.columns = Math.min(num, COLUMNS);
    boxes.dataProvider = Array.from({ length: num }, (_, i) => i);
    AudioMgr.Ins.playSound(AudioConfig.UI_OpenBox);
    this.after(SECONDS.lastBox + num * SECONDS.nextBox, () => this.close());
  }

  override onClose(): void {
    const { opened } = this;
    this.opened = undefined;
    opened?.();
  }
}
