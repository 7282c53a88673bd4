import { HostState } from "@/extension/basecore/state";
import { type CanvasPlace, overlay } from "./overlay";

/**
 * What is typed replaces a `number`. `digits` are those of a phone number or a code. `account` turns off the keyboard's capitals, spelling
 * and correction. A `paragraph` wraps, but has no line breaks of its own.
 */
export type FieldKind = "text" | "number" | "digits" | "account" | "password" | "lines" | "paragraph";

const KEYBOARDS: Partial<Record<FieldKind, string>> = { number: "decimal", digits: "numeric" };

export interface TextFieldOptions {
  text: string;
  kind: FieldKind;
  /** 0 for no limit. */
  maxLength: number;
  /** Returns the field's current place. */
  place(): CanvasPlace;
  fontFamily: string;
  color: string;
  align: "left" | "center" | "right";
  onChange(text: string): void;
  /** Called when the field loses focus, with the key that caused it. */
  onLeave(key?: "Enter" | "Tab"): void;
}

export interface TextField {
  /** Replaces the text. */
  write(text: string): void;
  close(): void;
}

/** Opens a text field over the canvas. */
export type OpenTextField = (options: TextFieldOptions) => TextField;

/** What ends a touch: a lifted finger, or the system, such as by a swipe from the edge. */
const TOUCH_ENDS = ["pointerup", "pointercancel"];

/** Whether a key belongs to an input method's composition. Safari has ended that by then; only key code 229 tells. */
export const isOfInputMethod = ({ isComposing, keyCode }: KeyboardEvent): boolean => isComposing || keyCode === 229;

const web: OpenTextField = ({ text, kind, maxLength, place, fontFamily, color, align, onChange, onLeave }) => {
  const field = document.createElement(kind === "lines" || kind === "paragraph" ? "textarea" : "input");
  if (field instanceof HTMLInputElement) {
    field.type = kind === "password" ? "password" : "text";
    field.inputMode = KEYBOARDS[kind] ?? "text";
    field.autocomplete = "off";
  }
  if (kind === "account") {
    field.autocapitalize = "none";
    field.spellcheck = false;
    field.setAttribute("autocorrect", "off");
  }
  if (maxLength) field.maxLength = maxLength;
  field.value = text;
  Object.assign(field.style, {
    margin: "0", padding: "0", outline: "none", resize: "none", background: "transparent", fontFamily, color, textAlign: align,
  });

  const remove = overlay(field, place);
  let leaveKey: "Enter" | "Tab" | undefined;
  let isTouchedBeside = false;
  const removeAfterTouch = (): void => {
    for (const end of TOUCH_ENDS) window.removeEventListener(end, removeAfterTouch, true);
    remove();
  };
  const close = (): void => {
    window.removeEventListener("pointerdown", leaveOnTouch, true);
    window.removeEventListener("mousedown", keepFocus, true);
    field.onblur = field.oninput = null;
    if (!isTouchedBeside) return remove();
    // With the field, the keyboard closes and the page moves. The button under the finger must stay there until it's lifted.
    Object.assign(field.style, { opacity: "0", pointerEvents: "none" });
    for (const end of TOUCH_ENDS) window.addEventListener(end, removeAfterTouch, true);
  };
  const leave = (): void => {
    close();
    onLeave(leaveKey);
  };
  // Touching the canvas doesn't take the focus away on every device.
  const leaveOnTouch = (event: Event): void => {
    if (event.target === field) return;
    isTouchedBeside = true;
    leave();
  };
  window.addEventListener("pointerdown", leaveOnTouch, true);
  // The finger that opens the field is followed by a mouse event, which may fall beside it.
  const keepFocus = (event: Event): void => {
    if (event.target !== field) event.preventDefault();
  };
  window.addEventListener("mousedown", keepFocus, true);
  field.oninput = () => onChange(kind === "paragraph" ? field.value.replaceAll("\n", " ") : field.value);
  field.addEventListener("keydown", (event) => {
    const { key } = event as KeyboardEvent;
    if ((key !== "Enter" && key !== "Tab") || isOfInputMethod(event as KeyboardEvent) || kind === "lines") return;
    event.preventDefault();
    leaveKey = key;
    field.blur();
  });
  field.onblur = leave;
  field.focus();
  // A 5 beside a 1 would make 15. Some iPhones ignore `select`.
  if (kind === "number") field.setSelectionRange(0, text.length);
  return { write: (newText) => void (field.value = newText), close };
};

const none: OpenTextField = () => ({ write() {}, close() {} });

const current = new HostState<OpenTextField>(() => (typeof document === "undefined" ? none : web));

export const textFields = {
  open: (options: TextFieldOptions): TextField => current.value(options),
  use: (port: OpenTextField): void => void (current.value = port),
};
