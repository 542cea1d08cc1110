import type { AnimationProject, Layer } from '#animation/document';
import { generateId } from '#basics';
import { failureMessage, translate } from '#platform';
import { applyPluginChanges } from '../document/applyPluginChanges';
import type { PluginManifest } from '../PluginManifest';
import { buildPluginSandboxPage } from './buildPluginSandboxPage';
import { createDocumentTexts, type DocumentText } from './createDocumentTexts';
import { PluginFailure } from './PluginFailure';

/** What a command works on, and what it may do there. */
export interface PluginRun {
  /** The edited composition in the shape of a project. */
  readonly view: AnimationProject;
  readonly selectedLayerId: string | null;
  /** Seconds. */
  readonly time: number;
  readonly signal: AbortSignal;
  readonly notify: (text: string) => void;
  readonly project?: AnimationProject;
  readonly compositionId?: string | null;
}

/** For the plugin's own work. What the studio needs to answer it doesn't count: among many photos that may be seconds. */
const timeLimitMs = 5000;
const mostMessages = 64;
const longestMessage = 2_000_000;

/**
 * Runs one command in a sandbox of its own, on a copy that nobody else sees, and gives the layers that it leaves.
 * Whatever the plugin does, the frame is gone afterwards.
 */
export function runPluginCommand(plugin: PluginManifest, commandId: string, run: PluginRun): Promise<readonly Layer[]> {
  const { signal } = run;
  return new Promise((resolve, reject) => {
    if (!plugin.commands.some(({ id }) => id === commandId)) throw new Error('Команда плагина не найдена.');
    if (signal.aborted) throw new Error('Плагин остановлен.');
    const token = generateId();
    const answer = createAnswers(run);
    const frame = createFrame(buildPluginSandboxPage(plugin, commandId, token));
    let messages = 0;

    const end = (failure?: string, Failure: new (text: string) => Error = Error) => {
      clearTimeout(timer);
      signal.removeEventListener('abort', stop);
      removeEventListener('message', hear);
      frame.remove();
      if (failure === undefined) resolve(answer.layers());
      else reject(new Failure(failure));
    };
    const stop = () => end('Плагин остановлен. Изменения не применены.');
    let left = timeLimitMs;
    let wentOn = performance.now();
    let timer = startTimer();

    function startTimer() {
      return setTimeout(() => end('Плагин остановлен после 5 секунд. Изменения не применены.'), left);
    }

    const reply = (request: PluginRequest) => {
      clearTimeout(timer);
      left -= performance.now() - wentOn;
      const answered = answer.to(request);
      wentOn = performance.now();
      timer = startTimer();
      return answered;
    };

    const hear = ({ source, origin, data }: MessageEvent) => {
      if (source !== frame.contentWindow || origin !== 'null' || data?.token !== token) return;
      messages++;
      const { type, id } = data;
      if (messages > mostMessages) end('Плагин превысил лимит запросов.');
      else if (type === 'done') end();
      else if (type === 'failed') end(reasonOf(data), PluginFailure);
      else if (type !== 'rpc' || !Number.isSafeInteger(id) || id < 1) end('Некорректное сообщение плагина.');
      else frame.contentWindow?.postMessage({ token, type: 'reply', id, ...reply(data) }, '*');
    };

    signal.addEventListener('abort', stop);
    addEventListener('message', hear);
    document.body.append(frame);
  });
}

/** What the plugin threw, or what is wrong with its code, and then in which line. */
function reasonOf({ error, line }: { error?: unknown; line?: unknown }): string {
  if (typeof error !== 'string') return 'Ошибка плагина.';
  const reason = error.replace(/^Failed to execute 'importScripts' on 'WorkerGlobalScope': /, '').slice(0, 300);
  return Number.isInteger(line) && line ? `${reason} (${translate('строка {line}', { line: Number(line) })})` : reason;
}

function createFrame(page: string): HTMLIFrameElement {
  const frame = document.createElement('iframe');
  frame.title = 'Изолированный плагин';
  frame.setAttribute('sandbox', 'allow-scripts');
  frame.setAttribute('aria-hidden', 'true');
  frame.tabIndex = -1;
  frame.style.cssText =
    'position: fixed; left: -100px; top: -100px; width: 1px; height: 1px; border: 0; pointer-events: none';
  frame.srcdoc = page;
  return frame;
}

interface PluginRequest {
  readonly method: string;
  readonly args?: unknown;
}

/** Answers the plugin's requests, each on what the earlier ones left. A request that fails is the plugin's to handle. */
function createAnswers({ view, selectedLayerId, time, notify, project, compositionId = null }: PluginRun) {
  let work = view;
  let sentWork: AnimationProject | undefined;
  const documentText = createDocumentTexts();

  const methods = new Map<string, (args: unknown) => unknown>([
    ['getSelection', () => work.layers.filter(({ id }) => id === selectedLayerId).map(({ id }) => id)],
    ['getTime', () => time],
    ['updateLayers', (list) => change('updateLayers', list)],
    ['createLayers', (list) => change('createLayers', list)],
    [
      'notify',
      (text) => {
        if (typeof text !== 'string') throw new Error('Некорректный текст.');
        notify(text.slice(0, 300));
        return true;
      },
    ],
  ]);

  function change(method: string, list: unknown): true {
    work = applyPluginChanges(work, method, list, project, compositionId);
    return true;
  }

  return {
    layers: () => work.layers,
    /** As JSON text, which passes to the worker without being taken apart; the project only when it isn't the one sent last. */
    to(request: PluginRequest): { text: string } | Partial<DocumentText> | { error: string } {
      try {
        if (JSON.stringify(request).length > longestMessage) throw new Error('Результат плагина больше 2 МБ.');
        if (request.method === 'getDocument') {
          if (sentWork === work) return {};
          sentWork = work;
          return documentText(work);
        }
        const method = methods.get(request.method);
        if (!method) throw new Error('Неизвестный метод API плагина.');
        return { text: JSON.stringify(method(request.args)) };
      } catch (failure) {
        return { error: failure instanceof Error ? failureMessage(failure) : 'Ошибка команды плагина.' };
      }
    },
  };
}
