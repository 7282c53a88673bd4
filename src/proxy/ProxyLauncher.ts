import type { IProxyLauncher } from "@/extension/socket/roles";

const families = import.meta.glob<Record<string, { readonly Ins: object }>>("./proxy/*.ts", { eager: true });

/** Creates every proxy, which registers all messages, before the first request. */
export class ProxyLauncher implements IProxyLauncher {
  init(): void {
    for (const proxy of Object.values(families).flatMap((file) => Object.values(file))) void proxy.Ins;
  }
}
