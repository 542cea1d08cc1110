import { isModalOpen, isWalking, keepFromHistory, leaveClicked, listen } from '#platform';
import type { DesignShell } from '../shell/createDesignShell';
import { pasteByKey, pressDesignKey } from './pressDesignKey';

/** Lets the keyboard work everywhere in the window. The result ends that. */
export function followDesignKeys(shell: DesignShell): () => void {
  const endings = [
    listen(window, {
      keydown(event) {
        // Whoever uses no pointer, or came to the canvas with Tab, goes on with it from the layers to their properties.
        const isForLayers = event.target instanceof HTMLCanvasElement && !isWalking();
        if (event.key !== 'Tab' || isForLayers) pressDesignKey(shell, event);
        keepFromHistory(event);
      },
      paste: (event) => pasteByKey(shell, event),
    }),
    listen(window, { keydown: (event) => isModalOpen() || leaveClicked(event) }, true),
  ];
  return () => {
    for (const end of endings) end();
  };
}
