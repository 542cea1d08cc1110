/*
 * Shows a button that turns full screen on or off, and a line of text if that fails. A host window
 * with the `fullscreen` capability goes before the browser's own API, both for switching and for
 * reading the state. A click doesn't set the state itself: it is read again when one of the change
 * events arrives.
 */
import { CornersInIcon } from '@phosphor-icons/react/dist/csr/CornersIn';
import { CornersOutIcon } from '@phosphor-icons/react/dist/csr/CornersOut';
import { useState, useSyncExternalStore } from 'react';
import { hasCapability, hostWindow, translate } from '#platform';
import { Button, ErrorLine } from '#platform/ui';

/** Gives the studio the whole screen, by way of the window that holds it or of the browser. */
export function FullscreenButton() {
  const isFull = useSyncExternalStore(onFullscreenChange, isFullscreen);
  const [hasFailed, setFailed] = useState(false);
  // Stands after the hooks, which React needs in the same order at each render.
  if (!hostFullscreen() && !document.fullscreenEnabled) return null;

  async function toggle() {
    setFailed(false);
    // The `await` brings a refusal by the browser into the catch.
    try {
      const setFullscreen = hostFullscreen();
      if (setFullscreen) setFullscreen(!isFull);
      else await (isFull ? document.exitFullscreen() : document.documentElement.requestFullscreen());
    } catch {
      setFailed(true);
    }
  }

  return (
    <>
      <Button icon={isFull ? <CornersInIcon /> : <CornersOutIcon />} onClick={toggle}>
        {translate(isFull ? 'Выйти из полного экрана' : 'Полный экран')}
      </Button>
      {hasFailed && <ErrorLine text={translate('Не удалось включить полный экран. Попробуйте системное меню окна.')} />}
    </>
  );
}

function hostFullscreen(): ((on: boolean) => void) | undefined {
  const host = hostWindow();
  return hasCapability(host, 'fullscreen') ? (on) => host?.setFullscreen?.(on) : undefined;
}

function isFullscreen(): boolean {
  return hostFullscreen() ? hostWindow()?.isFullscreen === true : document.fullscreenElement !== null;
}

function onFullscreenChange(listener: () => void): () => void {
  // Listens to both sources, whichever of them does the switching.
  addEventListener('brindlarc-fullscreen-changed', listener);
  document.addEventListener('fullscreenchange', listener);
  return () => {
    removeEventListener('brindlarc-fullscreen-changed', listener);
    document.removeEventListener('fullscreenchange', listener);
  };
}
