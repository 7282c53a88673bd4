import { RefClass } from "@/extension/basecore/ClassUtils";
import { type FieldKind, type TextField, textFields } from "@/platform/textFields";
import { Component, watched } from "../Component";
import { NodeEvent } from "../Node";
import { Stage } from "../Stage";
import { fontFamily } from "../typefaces";
import { Label } from "./Label";

/** Events of an edit box's node. The argument is the edit box. */
export const EditEvent = {
  Began: "editing-did-began",
  Changed: "text-changed",
  Ended: "editing-did-ended",
  /** Enter or tab was pressed. Sent before `Ended`. */
  Return: "editing-return",
  Tab: "editing-tab",
} as const;

/** A text that the player can edit. It is shown by the child label "text"; an empty one by the child "placeholder". */
@RefClass
export class EditBox extends Component {
  @watched declare string: string;
  /** Most characters. 0 for no limit. */
  maxLength = 0;
  kind: FieldKind = "text";
  private field: TextField | undefined;
  /** Whether the text that is being set comes from the field. */
  private isFromField = false;

  constructor() {
    super();
    this.string = "";
  }

  override onLoad(): void {
    this.show();
  }

  override onEnable(): void {
    this.node.cursor = "text";
    this.listen(this.node, NodeEvent.TouchEnd, this.focus);
  }

  override onDisable(): void {
    this.node.cursor = "";
    this.blur();
  }

  changed(): void {
    if (!this.node) return;
    if (!this.isFromField) this.field?.write(this.string);
    this.show();
  }

  /** Whether the player is typing. */
  get isOpen(): boolean {
    return !!this.field;
  }

  /** Opens the box for typing. */
  focus(): void {
    if (this.field) return;
    const { label } = this;
    this.field = textFields.open({
      text: this.string,
      kind: this.kind,
      maxLength: this.maxLength,
      // A phone's keyboard resizes the canvas and moves the text.
      place: () => ({
        ...Stage.Ins.onCanvas((label?.node ?? this.node).worldRect),
        fontSize: (label?.fontSize ?? 24) / Stage.Ins.size.height,
      }),
      fontFamily: fontFamily(label?.font),
      color: `#${(label?.node.color ?? 0).toString(16).padStart(6, "0")}`,
      align: label?.align ?? "left",
      onChange: (text) => {
        this.isFromField = true;
        this.enter(text);
        this.isFromField = false;
      },
      onLeave: (key) => {
        if (key) this.node.emit(key === "Tab" ? EditEvent.Tab : EditEvent.Return, this);
        this.blur();
      },
    });
    this.show();
    this.node.emit(EditEvent.Began, this);
  }

  /** Ends typing. */
  blur(): void {
    if (!this.field) return;
    this.field.close();
    this.field = undefined;
    this.show();
    this.node.emit(EditEvent.Ended, this);
  }

  /** Sets a text as if the player had typed it. */
  enter(text: string): void {
    this.string = this.maxLength ? text.slice(0, this.maxLength) : text;
    this.node.emit(EditEvent.Changed, this);
  }

  private get label(): Label | null {
    return this.node.find("text")?.getComponent(Label) ?? null;
  }

  private show(): void {
    const { label, string } = this;
    if (label) {
      label.string = this.kind === "password" ? "●".repeat(string.length) : string;
      // Meanwhile the text field over the canvas shows it.
      label.node.opacity = this.field ? 0 : 255;
    }
    const placeholder = this.node.find("placeholder");
    if (placeholder) placeholder.active = !string && !this.field;
  }
}
