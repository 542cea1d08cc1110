import { useCallback } from 'react';
import { listen, translate } from '#platform';
import { SpokenReport } from '#platform/ui';
import { useEditor } from '../useEditor';

/** Tells those who hear the page of each step: the others see it on the canvas. What a held key repeats is told once. */
export function StepReport() {
  const { store } = useEditor();
  const follow = useCallback(
    (tell: (text: string) => void) => {
      let isRepeated = false;
      const noteRepeat = ({ repeat }: KeyboardEvent) => {
        isRepeated = repeat;
      };
      const endings = [
        listen(window, { keydown: noteRepeat, keyup: noteRepeat }, true),
        store.subscribe(({ lastStep }, before) => {
          if (lastStep && lastStep !== before.lastStep && !isRepeated) tell(translate(lastStep.label));
        }),
      ];
      return () => {
        for (const end of endings) end();
      };
    },
    [store],
  );
  return <SpokenReport follow={follow} />;
}
