import { useCallback, useRef, useState } from 'react';
import { failureMessage, isAbort, translate } from '#platform';

export interface BusyAction<Action> {
  busy: boolean;
  /** Why the last action failed, or "". */
  error: string;
  /** Does nothing while another one runs. `onSuccess` follows only when it worked. */
  run(action: Action, onSuccess?: () => void): Promise<void>;
}

/** Runs one action at a time and shows why one failed. Two presses within one frame run once. */
export function useBusyAction<Action>(handler: (action: Action) => Promise<unknown>): BusyAction<Action> {
  const [state, setState] = useState({ busy: false, error: '' });
  const latest = useRef(handler);
  latest.current = handler;
  const isRunning = useRef(false);
  const run = useCallback(async (action: Action, onSuccess?: () => void) => {
    if (isRunning.current) return;
    isRunning.current = true;
    setState({ busy: true, error: '' });
    let error = '';
    try {
      await latest.current(action);
      onSuccess?.();
    } catch (failure) {
      if (!isAbort(failure))
        error = failure instanceof Error ? failureMessage(failure, unknownFailure) : unknownFailure;
    } finally {
      isRunning.current = false;
      setState({ busy: false, error });
    }
  }, []);
  return { ...state, error: translate(state.error), run };
}

const unknownFailure = 'Не удалось выполнить действие. Попробуйте ещё раз.';
