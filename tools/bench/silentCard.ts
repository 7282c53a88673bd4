import type { WebGLRenderer } from "pixi.js";

/** Returns a fake WebGL context that satisfies PixiJS and draws nothing. */
function silentCard(canvas: object): object {
  const answers: Record<string, unknown> = {
    canvas,
    getContextAttributes: () => ({ stencil: true }),
    getExtension: () => silentCard(canvas),
    getSupportedExtensions: () => [],
    getParameter: (what: number) => (what === card.VERSION ? "WebGL 2.0" : 16),
    getProgramParameter: (_program: object, what: number) => (what === card.LINK_STATUS ? true : 0),
    getShaderParameter: () => true,
    getShaderPrecisionFormat: () => ({ precision: 23 }),
    isContextLost: () => false,
  };
  let constantCount = 0;
  const newAnswer = (name: string): unknown => {
    // Constants have capital letters, and need different values.
    if (/^[A-Z]/.test(name)) return ++constantCount;
    return name.startsWith("create") ? () => ({}) : () => undefined;
  };
  const card = new Proxy(answers, {
    get(_, name: string) {
      if (!(name in answers)) answers[name] = newAnswer(name);
      return answers[name];
    },
  });
  return card;
}

/** Returns a PixiJS renderer that does all its work except for the graphics card's part. */
export async function silentRenderer(): Promise<WebGLRenderer> {
  const nothing = (): void => {};
  // PixiJS checks for a browser while it loads.
  Object.assign(globalThis, {
    navigator: globalThis.navigator ?? { userAgent: "" }, window: globalThis, requestAnimationFrame: nothing, cancelAnimationFrame: nothing,
    WebGLRenderingContext: class {}, WebGL2RenderingContext: class {},
  });
  const pixi = await import("pixi.js");
  // The game's renderer has it from the start.
  await import("@/engine/render/twoColors");
  const canvas = { style: {}, addEventListener: nothing, removeEventListener: nothing, getContext: (): object => card };
  const card = silentCard(canvas);
  const adapter = { ...pixi.DOMAdapter.get(), createCanvas: () => canvas, getWebGLRenderingContext: () => class {} };
  pixi.DOMAdapter.set(adapter as never);
  const renderer = new pixi.WebGLRenderer();
  await renderer.init({ canvas: canvas as never, width: 720, height: 1280, skipExtensionImports: true });
  return renderer;
}
