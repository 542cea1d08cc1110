import { useCallback, useEffect, useRef, useState } from 'react';
import { failureMessage } from '../failureMessage';

interface Answered<Answer> {
  /** The last one, also while a new one is on its way. */
  answer?: Answer;
  /** Why the last question failed, or empty. */
  error: string;
  isWaiting: boolean;
}

/** What the server answers to a question, for components: `useAnswer(() => askServer('GET /api/…'))`. It's asked when the component turns up, and again by `askAgain`. */
export function useAnswer<Answer>(question: () => Promise<Answer>): Answered<Answer> & { askAgain(): void } {
  const [state, setState] = useState<Answered<Answer>>({ error: '', isWaiting: true });
  const latestQuestion = useRef(question);
  latestQuestion.current = question;
  const count = useRef(0);

  const askAgain = useCallback(async () => {
    const number = ++count.current;
    setState((before) => ({ ...before, error: '', isWaiting: true }));
    const change = await latestQuestion.current().then(
      (answer) => ({ answer }),
      (failure) => ({ error: failureMessage(failure) }),
    );
    // A newer question, or a component that is gone, has no use for it.
    if (number === count.current) setState((before) => ({ ...before, ...change, isWaiting: false }));
  }, []);

  useEffect(() => {
    askAgain();
    return () => {
      count.current += 1;
    };
  }, [askAgain]);

  return { ...state, askAgain };
}
