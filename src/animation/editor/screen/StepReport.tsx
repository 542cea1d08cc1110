import { useCallback } from 'react';
import { translate } from '#platform';
import { SpokenReport } from '#platform/ui';
import { useEditor } from '../useEditor';

/** Tells those who hear the page of each step: the others see it on the canvas. */
export function StepReport() {
  const { store } = useEditor();
  const follow = useCallback(
    (tell: (text: string) => void) =>
      store.subscribe(({ lastStep }, before) => {
        if (lastStep && lastStep !== before.lastStep) tell(translate(lastStep.label));
      }),
    [store],
  );
  return <SpokenReport follow={follow} />;
}
