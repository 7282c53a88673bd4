import type { IProxyLauncher } from "@/extension/socket/roles";

const files = import.meta.glob<Record<string, { readonly Ins: object }>>("./proxy/*.ts", { eager: true });

/** Creates every proxy, which registers all messages, before the first request. */
export class ProxyLauncher implements IProxyLauncher {
  init(): void {
    const proxies = Object.values(files).flatMap((file) => Object.values(file));
    // The first access to `Ins` creates the proxy.
    for (const proxy of proxies) void proxy.Ins;
  }
}
