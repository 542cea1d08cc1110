import { type RefObject, useEffect, useLayoutEffect, useRef } from 'react';
import { giveFocus, hasFocusRing } from './giveFocus';
import { blurOnlyWithCard, coverPage, isTopmostSurface, markEarlierNotices } from './modalSurfaces';
import { focusPageTitle } from './PageTitle';
import { focusHeir } from './passFocusOn';
import { watchDoublePresses } from './watchDoublePresses';

/** Makes an element modal: it takes the focus, keeps it inside, closes on Escape and gives the focus back at the end. */
export function useModalSurface(surface: RefObject<HTMLElement | null>, onClose: () => void): void {
  const close = useRef(onClose);
  close.current = onClose;
  // A notice that comes with the surface shows itself as a new one afterwards.
  useLayoutEffect(markEarlierNotices, []);
  useEffect(() => {
    const before = document.activeElement;
    const hadRing = hasFocusRing(before);
    // What the surface is about may be gone with what it has done.
    const passOn = before && hadRing ? focusHeir(before) : undefined;
    surface.current?.focus({ preventScroll: true });
    coverPage();
    blurOnlyWithCard();
    watchDoublePresses();
    const openedAt = performance.now();
    function onPointerDown(event: PointerEvent) {
      if (event.pointerType !== 'touch' || event.timeStamp - openedAt > risingMs) return;
      // What lies below the finger only for this moment isn't meant; the click goes to what the sheet has there in the end.
      event.stopPropagation();
      for (const rise of surface.current?.getAnimations() ?? []) rise.finish();
    }
    function onKeyDown(event: KeyboardEvent) {
      // What another surface has closed by this very key press doesn't lie above any more.
      if (event.defaultPrevented || !surface.current || !isTopmostSurface(surface.current)) return;
      if (event.key === 'Escape') {
        event.preventDefault();
        close.current();
      } else if (event.key === 'Tab') keepFocusInside(surface.current, event);
    }
    document.addEventListener('pointerdown', onPointerDown, true);
    document.addEventListener('keydown', onKeyDown);
    return () => {
      document.removeEventListener('pointerdown', onPointerDown, true);
      document.removeEventListener('keydown', onKeyDown);
      coverPage();
      if (before instanceof HTMLElement && before.isConnected) giveFocus(before, hadRing);
      else passOn?.();
      if (before !== document.body) focusPageTitle();
    };
  }, [surface]);
}

/** So long a sheet comes up. */
const risingMs = 320;

const focusable = 'button:enabled, input:enabled, select:enabled, textarea:enabled, a[href], [tabindex="0"]';

function keepFocusInside(surface: HTMLElement, event: KeyboardEvent): void {
  const controls = [...surface.querySelectorAll<HTMLElement>(focusable)].filter(
    (control) => control.tabIndex >= 0 && control.checkVisibility({ visibilityProperty: true }),
  );
  const [first, last] = [controls[0], controls.at(-1)];
  const focused = document.activeElement;
  // The control that had the focus may have gone, and left it to the page.
  const isOutside = focused === surface || !surface.contains(focused);
  if (!isOutside && focused !== (event.shiftKey ? first : last)) return;
  if (!first || !last) return;
  event.preventDefault();
  (event.shiftKey ? last : first).focus();
}
