import { afterAwakeTime } from '#basics';
import { errorWithStatus } from './errorWithStatus';
import { hostBridge, type NativeResult } from './HostShell';

export interface NativeCallOptions {
  /** 60 seconds when absent. */
  timeoutMs?: number;
  signal?: AbortSignal;
  /** Other operations whose failure under the same id ends the wait as well. */
  failureOperations?: readonly string[];
}

/**
 * Starts an operation of the host shell and waits for its answer; a failed one rejects.
 * `start` calls the shell's method and gives the operation's id. The shell may answer before it does.
 */
export async function callNativeBridge(
  operation: string,
  start: () => unknown,
  { timeoutMs = 60_000, signal, failureOperations = [] }: NativeCallOptions = {},
): Promise<NativeResult> {
  if (signal?.aborted) throw cancelledCall();
  const bridge = hostBridge();
  const waiting = new AbortController();
  let stopWaiting = () => {};
  try {
    return await new Promise((resolve, reject) => {
      const earlyAnswers: NativeResult[] = [];
      let id: string | undefined;

      function examine(answer: NativeResult) {
        if (answer.id !== id) return;
        const hasFailed = answer.ok !== true;
        if (answer.operation === operation && !hasFailed) resolve(answer);
        else if (answer.operation === operation || (hasFailed && failureOperations.includes(answer.operation)))
          reject(nativeResultError(answer));
      }

      const giveUp = () => reject(new Error('Устройство не ответило. Повторите действие.'));
      stopWaiting = afterAwakeTime(timeoutMs, giveUp);
      // A shell that was loaded again knows nothing of what the old one was asked.
      const meetBridge = () => bridge && hostBridge() !== bridge && giveUp();
      window.addEventListener('brindlarc-native-ready', meetBridge, { signal: waiting.signal });
      signal?.addEventListener('abort', () => reject(cancelledCall()), { signal: waiting.signal });
      const receive = ({ detail }: CustomEventInit<unknown>) => {
        if (!isNativeResult(detail)) return;
        if (id === undefined) earlyAnswers.push(detail);
        else examine(detail);
      };
      window.addEventListener('brindlarc-native-result', receive, { signal: waiting.signal });

      id = checkedId(start());
      earlyAnswers.forEach(examine);
    });
  } finally {
    stopWaiting();
    waiting.abort();
  }
}

/** The same for methods that answer under an id which the page chose. */
export function callNativeBridgeWithId(
  id: string,
  operation: string,
  start: () => unknown,
  options?: NativeCallOptions,
): Promise<NativeResult> {
  const startWithId = () => {
    start();
    return id;
  };
  return callNativeBridge(operation, startWithId, options);
}

/** What a failed answer means to the studio and says to the user. */
export function nativeResultError({ operation, error, cancelled, status, transportError }: NativeResult): Error {
  if (cancelled) return new DOMException('Сохранение отменено. Файл не сохранён.', 'AbortError');
  const message = error || 'Не удалось выполнить действие на устройстве.';
  if (operation === 'apiRequest' && transportError && !status)
    return Object.assign(errorWithStatus(message, 0), { name: 'NetworkError' });
  return errorWithStatus(message, status);
}

function cancelledCall(): Error {
  return new DOMException('Действие отменено', 'AbortError');
}

function isNativeResult(detail: unknown): detail is NativeResult {
  const { id, operation } = (detail ?? {}) as Record<string, unknown>;
  return typeof id === 'string' && typeof operation === 'string';
}

function checkedId(id: unknown): string {
  if (typeof id !== 'string' || !id) throw new Error('Мост приложения не вернул идентификатор операции.');
  return id;
}
