import { Stage } from "@/engine/Stage";
import { files } from "@/platform/files";

/** A picture of 3 × 2 pixels. */
export const PNG_URI = "data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAAMAAAACCAIAAAASFvFNAAAAC0lEQVR4nGNgwAQAAA4AAcXrDPIAAAAASUVORK5CYII=";
export const PNG = Uint8Array.from(atob(PNG_URI.split(",")[1]!), (char) => char.charCodeAt(0));

/** Serves asset files by address: bytes, texts, or objects as JSON. */
export class FakeFiles {
  readonly reads: string[] = [];

  constructor(private readonly contents: Record<string, Uint8Array | string | object>) {
    files.use({ read: (address) => this.read(address), url: (address) => address });
  }

  private async read(address: string): Promise<Uint8Array> {
    this.reads.push(address);
    const content = this.contents[address];
    if (content === undefined) throw new Error(`${address}: 404`);
    if (content instanceof Uint8Array) return content;
    return new TextEncoder().encode(typeof content === "string" ? content : JSON.stringify(content));
  }
}

/** Waits for pending reads, then runs the frame that delivers them. */
export async function loadFrame(): Promise<void> {
  await new Promise((done) => setTimeout(done));
  Stage.Ins.step(0);
}
