/*
 * Turns the age dialog into a promise that a screen can await. `requestAge` resolves at once from
 * the declared age or opens a question, which stays pending until the screen renders `ageConsent`
 * and the user answers. The ref holds the same question as the state, so that `ask` can settle an
 * earlier one with nothing before the next takes its place, also on unmounting.
 */
import { type ReactNode, useCallback, useEffect, useRef, useState, useSyncExternalStore } from 'react';
import { listen } from '#platform';
import { AgeGateDialog } from './AgeGateDialog';
import type { AgeGroup, AgePolicy } from './AgePolicy';
import { declaredAge } from './declaredAge';

/** Gives the user's age group, or nothing when the user doesn't say it. */
export type RequestAge = (policy: AgePolicy, isEditing?: boolean) => Promise<AgeGroup | undefined>;

interface AgeQuestion {
  policy: AgePolicy;
  isEditing: boolean;
  answer(age?: AgeGroup): void;
}

/** Lets a screen ask for the user's age group. It shows `ageConsent`, which is the open question. */
export function useAgeConsent(): { age: AgeGroup | undefined; requestAge: RequestAge; ageConsent: ReactNode } {
  const age = useSyncExternalStore(onAgeChange, declaredAge);
  const [question, setQuestion] = useState<AgeQuestion | null>(null);
  const open = useRef<AgeQuestion | null>(null);

  const ask = useCallback((next: AgeQuestion | null) => {
    open.current?.answer();
    open.current = next;
    setQuestion(next);
  }, []);
  useEffect(() => () => ask(null), [ask]);

  const requestAge = useCallback<RequestAge>(
    (policy, isEditing = false) => {
      const known = declaredAge();
      // With 16 declared, a plugin for 13+ is answered at once, while one for 18+ opens the
      // dialog, as editing does.
      if (!isEditing && known !== undefined && known >= policy.minimumAge) return Promise.resolve(known);
      return new Promise((answer) => ask({ policy, isEditing, answer }));
    },
    [ask],
  );

  function close(chosen?: AgeGroup): void {
    // The choice has to go first: `ask(null)` answers the same question again with nothing, which
    // a settled promise ignores.
    question?.answer(chosen);
    ask(null);
  }
  const ageConsent = question && (
    <AgeGateDialog policy={question.policy} isEditing={question.isEditing} onChoose={close} onCancel={() => close()} />
  );
  return { age, requestAge, ageConsent };
}

const onAgeChange = (listener: () => void) => listen(window, { 'frestovane-plugin-age-changed': listener });
