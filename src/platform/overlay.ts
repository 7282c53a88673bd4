/** Shares of the canvas' width and height, from its upper left corner. */
export interface CanvasPlace {
  x: number;
  y: number;
  width: number;
  height: number;
  /** Font size as a share of the canvas' height. */
  fontSize?: number;
}

/** Lays an element over the canvas and keeps it in place. Returns a function that removes it. */
export function overlay(element: HTMLElement, place: () => CanvasPlace): () => void {
  const canvas = document.querySelector("canvas")!;
  Object.assign(element.style, { position: "fixed", boxSizing: "border-box", border: "none" });
  const follow = (): void => {
    const box = canvas.getBoundingClientRect();
    const { x, y, width, height, fontSize } = place();
    element.style.left = `${box.left + x * box.width}px`;
    element.style.top = `${box.top + y * box.height}px`;
    element.style.width = `${width * box.width}px`;
    element.style.height = `${height * box.height}px`;
    if (fontSize) element.style.fontSize = `${fontSize * box.height}px`;
  };
  const resized = new ResizeObserver(follow);
  resized.observe(canvas);
  follow();
  document.body.append(element);
  return () => {
    resized.disconnect();
    element.remove();
  };
}
