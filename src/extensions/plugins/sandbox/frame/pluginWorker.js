/**
 * Runs a plugin in its worker. The page puts this into a block of its own, so the plugin sees nothing of it but `vux`.
 * Once the plugin's code has loaded, it may have changed every function that objects share. So only what was kept before is called.
 * @param {string} codeUrl
 * @param {string} commandId
 */
// biome-ignore lint/correctness/noUnusedVariables: the page around it calls it
const runPlugin = async (codeUrl, commandId) => {
  const mostRequests = 60;
  const longestRequest = 2_000_000;
  const mostData = 8_000_000;

  const post = self.postMessage.bind(self);
  const loadScript = /** @type {any} */ (self).importScripts.bind(self);
  const { stringify, parse } = JSON;
  const { create, defineProperty, freeze, getPrototypeOf } = Object;
  /** Makes a method a function that takes its object first. */
  const kept = (/** @type {any} */ method) => Function.prototype.call.bind(method);
  const slice = kept(String.prototype.slice);
  const toText = String;
  /** Anything as a short text; what has none throws. */
  const cut = (/** @type {unknown} */ value) => slice(toText(value), 0, 300);
  const keepQuiet = kept(Event.prototype.preventDefault);
  const getter = (/** @type {object} */ owner, /** @type {string} */ name) =>
    kept(Object.getOwnPropertyDescriptor(owner, name)?.get);
  const reasonOf = getter(PromiseRejectionEvent.prototype, 'reason');
  const errorOf = getter(ErrorEvent.prototype, 'error');
  const lineOf = getter(ErrorEvent.prototype, 'lineno');
  const fileOf = getter(ErrorEvent.prototype, 'filename');
  const report = self.reportError.bind(self);
  const PluginError = Error;
  const slips = [SyntaxError, ReferenceError, TypeError, RangeError];
  const Answer = Promise;

  const locked = { writable: false, configurable: false };
  // Each name stands on the worker itself or on one of its prototypes, from where it could be taken again.
  for (const name of ['Worker', 'SharedWorker', 'postMessage', 'importScripts'])
    for (let owner = self; owner; owner = getPrototypeOf(owner))
      if (owner === self || Object.hasOwn(owner, name)) defineProperty(owner, name, { value: undefined, ...locked });

  // Endless work for the graphics card would hold every window long after the worker is gone. So plugins draw without it.
  defineProperty(getPrototypeOf(navigator), 'gpu', { value: undefined, ...locked });
  const canvas = self.OffscreenCanvas?.prototype;
  if (canvas) {
    const contextOf = kept(canvas.getContext);
    /**
     * @this {OffscreenCanvas}
     * @param {unknown} kind
     * @param {unknown} settings
     */
    const getContext = function (kind, settings) {
      return kind === '2d' ? contextOf(this, kind, settings) : null;
    };
    defineProperty(canvas, 'getContext', { value: getContext, ...locked });
  }

  // Nothing leads to the network from here. The browser's own words for that would sound like a lost connection.
  self.fetch = () => Answer.reject(new PluginError('У плагинов нет доступа к сети.'));

  const asItIs = (/** @type {unknown} */ value) => value;
  /** @type {Record<number, { resolve(value: unknown): void, reject(failure: Error): void }>} */
  const pending = create(null);
  let waiting = 0;
  let requests = 0;
  let sentData = 0;
  let isCompleted = false;
  /** The project as the studio sent it last. */
  let projectText = '';
  /** The longest texts of the project, by the names that stand for them there. @type {Record<string, string>} */
  const longTexts = create(null);
  const withLongTexts = (/** @type {string} */ _, /** @type {unknown} */ value) =>
    typeof value === 'string' ? (longTexts[value] ?? value) : value;
  /** @type {((commandId: string) => unknown) | undefined} */
  let handler;

  /** What can't be sent is refused by the answer, so `written` works within it. */
  const request = (/** @type {string} */ method, /** @type {unknown} */ value, written = asItIs) =>
    new Answer((resolve, reject) => {
      if (isCompleted || requests >= mostRequests) throw new PluginError('Лимит запросов API плагина.');
      const text = stringify({ method, args: written(value) });
      if (text.length > longestRequest || sentData + text.length > mostData)
        throw new PluginError('Плагин превысил лимит данных.');
      sentData += text.length;
      const id = ++requests;
      const { args: plain } = parse(text);
      post({ type: 'rpc', id, method, args: plain });
      pending[id] = { resolve, reject };
      waiting++;
    });

  const vux = freeze({
    onCommand(/** @type {unknown} */ react) {
      if (typeof react !== 'function' || handler) throw new PluginError('Один обработчик onCommand.');
      handler = /** @type {(commandId: string) => unknown} */ (react);
    },
    getDocument: () => request('getDocument', undefined),
    getSelection: () => request('getSelection', undefined),
    getTime: () => request('getTime', undefined),
    updateLayers: (/** @type {unknown} */ changes) => request('updateLayers', changes),
    createLayers: (/** @type {unknown} */ layers) => request('createLayers', layers),
    notify: (/** @type {unknown} */ text) => request('notify', text, cut),
  });
  defineProperty(self, 'vux', { value: vux, ...locked });

  self.addEventListener('message', ({ data }) => {
    const answered = data?.type === 'reply' && pending[data.id];
    if (!answered) return;
    delete pending[data.id];
    waiting--;
    if (data.project !== undefined) projectText = data.project;
    for (const name in data.texts) longTexts[name] = data.texts[name];
    if (data.error !== undefined) answered.reject(new PluginError(data.error));
    else answered.resolve(data.text === undefined ? parse(projectText, withLongTexts) : parse(data.text));
  });

  function fail(/** @type {unknown} */ failure, line = 0) {
    if (isCompleted) return;
    isCompleted = true;
    post({ type: 'failed', error: textOf(failure), line });
  }
  /** Anything can be thrown, also what can't be written as text. */
  function textOf(/** @type {unknown} */ failure) {
    try {
      return cut(failure instanceof PluginError ? failure.message : failure);
    } catch {
      return undefined;
    }
  }
  function isSlip(/** @type {unknown} */ failure) {
    for (let k = 0; k < slips.length; k++) if (failure instanceof slips[k]) return true;
    return false;
  }
  // Also what a plugin started and didn't wait for has to succeed.
  self.addEventListener('unhandledrejection', (event) => {
    keepQuiet(event);
    report(reasonOf(event));
  });
  // The browser knows the line. It is for those who write plugins: what a plugin throws on purpose is for its users.
  self.addEventListener('error', (event) => {
    keepQuiet(event);
    const failure = errorOf(event);
    fail(failure, isSlip(failure) && fileOf(event) === codeUrl ? lineOf(event) : 0);
  });

  try {
    loadScript(codeUrl);
    if (!handler) throw new PluginError('Плагин не зарегистрировал vux.onCommand.');
    await handler(commandId);
    if (waiting) throw new PluginError('Ожидайте все вызовы API через await.');
    if (isCompleted) return;
    isCompleted = true;
    post({ type: 'done' });
  } catch (failure) {
    report(failure);
  }
};
