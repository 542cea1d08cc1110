import { type ComponentProps, createContext, useContext, useRef } from 'react';
import { NumberField } from '#platform/ui';

/** Notes which steps are done. The result takes back all that came since. */
export const NotedSteps = createContext<() => () => void>(() => () => {});

/** A number of the film, which each press of an arrow key changes as a step of its own. Escape takes back those since the field was entered. */
export function LiveNumberField({ onStart, ...field }: Omit<ComponentProps<typeof NumberField>, 'onTakeBack'>) {
  const noteSteps = useContext(NotedSteps);
  const takeBack = useRef(() => {});
  return (
    <NumberField
      {...field}
      onStart={() => {
        takeBack.current = noteSteps();
        onStart?.();
      }}
      onTakeBack={() => takeBack.current()}
    />
  );
}
