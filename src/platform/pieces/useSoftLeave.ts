import { type RefObject, useLayoutEffect } from 'react';
import { isReducedMotion } from '../springs/reducedMotion';

/**
 * What opens softly also leaves softly: a picture of the element stays for the moment that `leaving`, a class, moves it out. Whoever presses
 * there reaches what lies below, for the element itself is gone.
 */
export function useSoftLeave(element: RefObject<HTMLElement | null>, leaving = ''): void {
  useLayoutEffect(() => {
    const shown = element.current;
    return () => {
      if (!shown || isReducedMotion()) return;
      const picture = pictureOf(shown);
      queueMicrotask(() => shown.isConnected || showLeaving(picture, leaving));
    };
  }, [element, leaving]);
}

interface Picture {
  readonly copy: HTMLElement;
  readonly scrolled: readonly (readonly [HTMLElement, number])[];
}

function pictureOf(shown: HTMLElement): Picture {
  const copy = shown.cloneNode(true) as HTMLElement; // of the same element
  const { left, top, width, height } = shown.getBoundingClientRect();
  Object.assign(copy.style, {
    position: 'fixed',
    inset: 'auto',
    left: `${left}px`,
    top: `${top}px`,
    width: `${width}px`,
    height: `${height}px`,
    maxHeight: 'none',
    margin: '0',
    translate: 'none',
    pointerEvents: 'none',
  });
  const originals = [...shown.querySelectorAll<HTMLElement>('*')];
  const copies = [...copy.querySelectorAll<HTMLElement>('*')];
  const scrolled = originals.flatMap((original, k) => {
    copyState(original, copies[k]);
    return original.scrollTop ? [[copies[k], original.scrollTop] as const] : [];
  });
  for (const part of [copy, ...copies]) for (const name of names) part.removeAttribute(name);
  // Drawings find their own gradients and clips by these.
  for (const [k, original] of originals.entries())
    if (original instanceof SVGElement && original.id) copies[k].id = original.id;
  for (const part of copy.querySelectorAll('iframe, video, audio')) part.remove();
  copy.inert = true;
  copy.ariaHidden = 'true';
  return { copy, scrolled };
}

/** By these the page looks for what is really there. */
const names = ['id', 'role', 'aria-modal', 'aria-label', 'data-tooltip'];

/** What a copy of the markup lacks. */
function copyState(original: HTMLElement, copy: HTMLElement): void {
  if (original instanceof HTMLCanvasElement && copy instanceof HTMLCanvasElement) {
    if (original.width && original.height) copy.getContext('2d')?.drawImage(original, 0, 0);
  } else if ('value' in original && 'value' in copy) copy.value = original.value;
}

function showLeaving({ copy, scrolled }: Picture, leaving: string): void {
  document.body.append(copy);
  for (const [part, top] of scrolled) part.scrollTop = top;
  if (leaving) copy.classList.add(leaving);
  else {
    copy.style.animation = 'none';
    copy.animate({ opacity: [1, 0] }, { duration: fastMs, easing: 'ease-out', fill: 'forwards' });
  }
  setTimeout(() => copy.remove(), fastMs);
}

/** As `--fast` has it. */
const fastMs = 120;
