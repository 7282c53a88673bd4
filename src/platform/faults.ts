/** Reports uncaught errors of the page. Returns a function that stops it. */
export function watchFaults(handler: (message: string, details: string) => void): () => void {
  const page = globalThis.window;
  if (!page) return () => {};
  const onError = ({ message, error }: ErrorEvent): void => handler(message, (error as Error | undefined)?.stack ?? "");
  const onRejection = ({ reason }: PromiseRejectionEvent): void => handler(String(reason), (reason as Error | undefined)?.stack ?? "");
  page.addEventListener("error", onError);
  page.addEventListener("unhandledrejection", onRejection);
  return () => {
    page.removeEventListener("error", onError);
    page.removeEventListener("unhandledrejection", onRejection);
  };
}
