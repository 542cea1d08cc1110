/** What Chrome 109, Firefox 115 or Safari 16.4 lack, by the object that has it, or, behind a dot, whose objects have it. */
const laterFunctions = {
  Array: ['fromAsync', '.toReversed', '.toSorted', '.toSpliced', '.with'],
  Uint8Array: ['fromBase64', 'fromHex', '.toBase64', '.toHex', '.toReversed', '.toSorted', '.with'],
  ArrayBuffer: ['.transfer', '.transferToFixedLength'],
  String: ['.isWellFormed', '.toWellFormed'],
  Set: ['.difference', '.intersection', '.isDisjointFrom', '.isSubsetOf', '.isSupersetOf', '.union'],
  Map: ['groupBy', '.getOrInsert', '.getOrInsertComputed'],
  Iterator: ['from', '.every', '.filter', '.find', '.forEach', '.map', '.reduce', '.some', '.take', '.toArray'],
  Object: ['groupBy'],
  Promise: ['try', 'withResolvers'],
  RegExp: ['escape'],
  Intl: ['DurationFormat', 'Segmenter'],
  AbortSignal: ['any'],
  URL: ['canParse', 'parse'],
  URLSearchParams: ['.size'],
  Blob: ['.bytes'],
  Response: ['.bytes'],
  Element: ['.checkVisibility', '.moveBefore'],
  PointerEvent: ['.getCoalescedEvents'],
  HTMLElement: ['.hidePopover', '.showPopover', '.togglePopover'],
  HTMLVideoElement: ['.requestVideoFrameCallback'],
  Document: ['.startViewTransition'],
  globalThis: ['requestIdleCallback', 'scheduler', 'VideoDecoder'],
};

/**
 * Deletes the listed functions from the running page or worker. Its source is sent there as text,
 * so it can use globals and its own parameters but nothing else from this module.
 */
function takeAway(names: Readonly<Record<string, readonly string[]>>): void {
  for (const [name, functions] of Object.entries(names)) {
    // An owner such as Document doesn't exist in a worker; it is undefined there, and the loop
    // below ends before it starts.
    const owner = Reflect.get(globalThis, name);
    // ".toSorted" is deleted from Array.prototype and "fromAsync" from Array itself. The walk goes
    // on up the prototype chain, so a function that is merely inherited goes too.
    for (const each of functions)
      for (let holder = each.startsWith('.') ? owner?.prototype : owner; holder; holder = Object.getPrototypeOf(holder))
        Reflect.deleteProperty(holder, each.replace('.', ''));
  }
}

/** Lets each worker of the page run this first. */
function beginWorkers(script: string): void {
  const addressOf = (text: string) => URL.createObjectURL(new Blob([text], { type: 'text/javascript' }));
  // The class to extend is read before the assignment, so it is still the browser's own.
  globalThis.Worker = class extends Worker {
    constructor(address: string | URL, options?: WorkerOptions) {
      // A module worker can't call importScripts, and a classic one has no import statement.
      // Either way the script runs before the worker's own file, whose address is made absolute
      // because a blob's address is no base for a relative one.
      const load = (url: string) => (options?.type === 'module' ? `import '${url}';` : `importScripts('${url}');`);
      super(addressOf(load(addressOf(script)) + load(new URL(address, document.baseURI).href)), options);
    }
  };
}

/** Firefox 115 leaves out all rules that ask by `:has()`. */
function forgetHas(): void {
  const { supports } = CSS;
  // The value is passed on only if given, as supports with one argument reads a whole condition.
  CSS.supports = (condition: string, value?: string) =>
    !condition.includes(':has(') && (value === undefined ? supports(condition) : supports(condition, value));
  const forgetIn = (group: CSSStyleSheet | CSSGroupingRule) => {
    // Goes backwards, since deleting a rule moves up those after it: with matches at 2 and 5,
    // removing 5 first leaves 2 in its place.
    for (const [index, rule] of [...[...group.cssRules].entries()].reverse())
      if (rule instanceof CSSStyleRule && rule.selectorText.includes(':has(')) group.deleteRule(index);
      else if (rule instanceof CSSGroupingRule) forgetIn(rule);
  };
  // The load event of a link doesn't bubble, so it is caught on its way down.
  const onLoad = ({ target }: Event) => target instanceof HTMLLinkElement && target.sheet && forgetIn(target.sheet);
  document.addEventListener('load', onLoad, true);
}

/**
 * A function in a template turns into its source, which makes this a complete call that can run as
 * a script.
 */
const forWorkers = `(${takeAway})(${JSON.stringify(laterFunctions)});`;

/** Makes a page and its workers those of a browser of some years ago. */
export const olderBrowser = `${forWorkers}(${forgetHas})();(${beginWorkers})(${JSON.stringify(forWorkers)});`;
