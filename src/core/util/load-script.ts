const scripts = new Map<string, Promise<void>>();

/** Runs an outside script, once. If that fails, rejects with the message `failure`, and the next call tries again. */
export function loadScript(address: string, failure: string): Promise<void> {
  const loaded =
    scripts.get(address) ??
    new Promise<void>((resolve, reject) => {
      const script = document.createElement('script');
      script.onload = () => resolve();
      script.onerror = () => {
        scripts.delete(address);
        script.remove();
        reject(new Error(failure));
      };
      script.src = address;
      document.head.append(script);
    });
  scripts.set(address, loaded);
  return loaded;
}
