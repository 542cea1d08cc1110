/*
 * Ties the timeline's drags to the life of the page and of the component. Events on the window and
 * the document cancel key, effect key and bar drags, and a reveal event does so before it opens
 * what it asks for. Gesture cancels count only for this project.
 */
import { useEffect, useLayoutEffect } from 'react';
import { listen } from '#platform';
import type { Timeline } from './createTimeline';

/** What comes from elsewhere on the page: requests to show properties, and whatever ends a drag. */
export function useInterruptions({ core, modes, keyDrag, effectKeys, barDrag, choice }: Timeline): void {
  useEffect(() => {
    const cancel = () => {
      keyDrag.cancel();
      effectKeys.cancel();
      barDrag.cancel();
    };
    const endings = [
      listen(window, { 'brindlarc-flush-request': cancel, 'brindlarc-native-control-activate': cancel }, true),
      listen(document, { visibilitychange: () => document.hidden && cancel() }),
      listen(window, {
        'brindlarc-editor-gesture-cancel': ({ detail }) => detail.projectId === core.input.project.id && cancel(),
        'brindlarc:timeline-reveal'({ detail }) {
          cancel();
          modes.reveal(detail);
        },
      }),
    ];
    return () => {
      for (const end of endings) end();
    };
  }, [core, modes, keyDrag, effectKeys, barDrag]);

  // Runs on unmounting or when one of these objects is replaced, and also cancels the layer
  // choice, which the events above leave alone.
  useLayoutEffect(
    () => () => {
      choice.cancel();
      keyDrag.cancel();
      effectKeys.cancel();
      barDrag.cancel();
    },
    [choice, keyDrag, effectKeys, barDrag],
  );
}
