/**
 * Stands between a plugin's worker and the studio, in a frame that can reach neither the network nor the studio's page.
 * @param {{ token: string, code: string, commandId: string, workerScript: string }} run
 */
// biome-ignore lint/correctness/noUnusedVariables: the page around it calls it
const startPlugin = ({ token, code, commandId, workerScript }) => {
  const mostMessages = 64;
  const longestMessage = 2_000_000;
  const mostData = 8_000_000;

  const scriptUrl = (/** @type {string} */ text) => URL.createObjectURL(new Blob([text], { type: 'text/javascript' }));
  const codeUrl = scriptUrl(code);
  const workerUrl = scriptUrl(
    `{${workerScript}\nrunPlugin(${JSON.stringify(codeUrl)}, ${JSON.stringify(commandId)});}`,
  );
  /** @type {Worker | undefined} */
  let worker;
  let isOpen = true;
  let messages = 0;
  let receivedData = 0;

  const tell = (/** @type {object} */ message) => parent.postMessage({ ...message, token }, '*');

  function close() {
    isOpen = false;
    worker?.terminate();
    URL.revokeObjectURL(codeUrl);
    URL.revokeObjectURL(workerUrl);
  }

  function fail(/** @type {string} */ error) {
    if (!isOpen) return;
    close();
    tell({ type: 'failed', error });
  }

  function textOf(/** @type {unknown} */ message) {
    try {
      return JSON.stringify(message) ?? '';
    } catch {
      return undefined;
    }
  }

  function passOn(/** @type {any} */ message) {
    if (!isOpen) return;
    const text = textOf(message);
    if (text === undefined) return fail('Некорректное сообщение плагина.');
    messages++;
    receivedData += text.length;
    if (messages > mostMessages || !text || text.length > longestMessage || receivedData > mostData)
      return fail('Плагин превысил лимит сообщений.');
    const type = message?.type;
    if (!['rpc', 'done', 'failed'].includes(type)) return fail('Неизвестное сообщение плагина.');
    if (type !== 'rpc') close();
    tell(message);
  }

  try {
    worker = new Worker(workerUrl);
  } catch {
    return fail('Эта версия WebView не поддерживает изолированные плагины.');
  }
  worker.onmessage = ({ data }) => passOn(data);
  worker.onerror = (event) => {
    event.preventDefault();
    fail(String(event.message).slice(0, 300));
  };
  addEventListener('message', ({ source, data }) => {
    if (isOpen && source === parent && data?.token === token && data.type === 'reply') worker?.postMessage(data);
  });
};
