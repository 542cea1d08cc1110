/** Workers have functions of their own. From now on, each of the page's begins with the script at this address. */
export function prepareWorkers(script: string): void {
  const { Worker } = globalThis;
  globalThis.Worker = class extends Worker {
    constructor(address: string | URL, options?: WorkerOptions) {
      super(options?.type === 'module' ? withScript(script, new URL(address, document.baseURI)) : address, options);
    }
  };
}

/** Messages wait until both are there, since the browser loads what is imported before it starts the worker. */
function withScript(script: string, worker: URL): string {
  const imports = [script, worker].map((address) => `import ${JSON.stringify(address)};`);
  return URL.createObjectURL(new Blob(imports, { type: 'text/javascript' }));
}
