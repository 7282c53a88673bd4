import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { EditBox, EditEvent } from "@/engine/components/EditBox";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import type { Operation } from "./command";
import { GMModule } from "./GMModule";

interface InputData {
  command: string;
  param: string;
  run(): void;
}

const savedInput = (command: string, param: string): string => GMModule.Ins.getCommandCache("param", command, param);

/** The input of a parameter. The enter key runs its command. */
@RefClass
export class GMCommandParasm extends bind(BaseComponent<InputData>, { placeholder: GameLabel }) {
  override onEnable(): void {
    const box = this.getComponent(EditBox)!;
    this.listen(this.node, EditEvent.Changed, () => GMModule.Ins.setCommandCache("param", this.data.command, this.data.param, box.string));
    this.listen(this.node, EditEvent.Return, () => this.data.run());
  }

  override setData(input: InputData): void {
    super.setData(input);
    this.ui.placeholder.string = input.param;
    this.getComponent(EditBox)!.string = savedInput(input.command, input.param);
  }
}

export interface GMCommandData {
  name: string;
  operation: Operation;
  /** Called when the command was added to the favourites or removed. */
  onMarked?(): void;
}

/** A line of the console: a command with an input for each parameter. */
@RefClass
export class GMCommand extends bind(BaseComponent<GMCommandData>, {
  paramsList: ListView,
  lb_name: GameLabel,
  btn_ok: GameButton,
  btn_add: CommonButtonComponent,
  btn_collectIcon: GameSprite,
}) {
  override onEnable(): void {
    const { btn_ok, btn_add } = this.ui;
    this.onPress(btn_ok, this.run);
    this.onPress(btn_add, () => {
      GMModule.Ins.toggleFavourite(this.data.name);
      this.updateNode();
      this.data.onMarked?.();
    });
  }

  override setData(line: GMCommandData): void {
    super.setData(line);
    this.updateNode();
  }

  updateNode(): void {
    const { paramsList, lb_name, btn_collectIcon } = this.ui;
    const { name, operation } = this.data;
    lb_name.string = name;
    lb_name.node.y = operation.params.length ? 28 : 0;
    btn_collectIcon.source = `gm/new_ui/star_${GMModule.Ins.isFavourite(name) ? "on" : "off"}`;
    paramsList.dataProvider = operation.params.map((param): InputData => ({ command: name, param, run: () => this.run() }));
  }

  private run(): void {
    const { name, operation } = this.data;
    operation(operation.params.map((param) => savedInput(name, param)));
  }
}
