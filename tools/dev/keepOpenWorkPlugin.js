/**
 * Keeps what is open in the page while its sources change. Styles, components and texts show at once. Other modules may have made
 * objects that live on as they were, so these start the page anew.
 * @returns {import('vite').Plugin}
 */
export function keepOpenWorkPlugin() {
  return {
    name: 'keep-open-work',
    configureServer({ environments }) {
      const { moduleGraph } = environments.client;
      const invalidate = moduleGraph.invalidateModule;
      // Vite would load whatever imports a changed component a second time with the next change, and contexts would be there twice.
      moduleGraph.invalidateModule = function (module, seen, timestamp, isHmr, isSoft) {
        if (!isHmr || !module.isSelfAccepting) return invalidate.call(this, module, seen, timestamp, isHmr, isSoft);
        invalidate.call(this, module, new Set(), timestamp, false, isSoft);
        Object.assign(module, { lastHMRTimestamp: timestamp, lastHMRInvalidationReceived: false });
      };
    },
    hotUpdate({ file, modules }) {
      const { name, hot } = this.environment;
      if (name !== 'client' || !modules.length || !file.endsWith('.ts') || file.includes('/texts/')) return undefined;
      hot.send({ type: 'full-reload' });
      return [];
    },
  };
}
