import { lacksGraphicsCard } from '../graphicsCard';

/** Every dialog, sheet and palette that keeps the rest of the page waiting; the last one is on top. */
export function modalSurfaces(): HTMLElement[] {
  return [...document.querySelectorAll<HTMLElement>('[role="dialog"][aria-modal="true"]')];
}

/** Whether the surface is the one that reacts to keys. */
export function isTopmostSurface(surface: HTMLElement | null): boolean {
  return surface !== null && modalSurfaces().at(-1) === surface;
}

/** Whether the page waits for an answer in a dialog, sheet or palette. One on top that holds what `inside` selects doesn't count. */
export function isModalOpen(inside?: string): boolean {
  const top = modalSurfaces().at(-1);
  return top !== undefined && !(inside && top.querySelector(inside));
}

/**
 * Leaves the page behind dialogs sharp where no graphics card would blur it. The processor does it anew for each frame of an open dialog, which
 * takes longer than all that moves in it, be it a caret.
 */
export function blurOnlyWithCard(): void {
  if (lacksGraphicsCard()) document.documentElement.style.setProperty('--behind', 'none');
}

/** What lies below the topmost surface, and can't be reached by keyboard, pointer or screen reader until it closes. */
let covered: HTMLElement[] = [];

/** Covers all but the topmost surface, each time one opens or closes. What is marked with `data-above-dialogs` stays in reach. */
export function coverPage(): void {
  for (const part of covered) part.inert = false;
  covered = [];
  markUpperSurfaces();
  for (let part = modalSurfaces().at(-1); part?.parentElement && part !== document.body; part = part.parentElement)
    covered.push(...besides(part));
  for (const part of covered) part.inert = true;
}

/** What was said before a surface opened isn't about it, and may lie below it where there is little room. */
export function markEarlierNotices(): void {
  for (const notice of document.querySelectorAll<HTMLElement>('[data-above-dialogs]')) notice.dataset.earlier = '';
}

/** Those that lie above one that dims the page already. */
function markUpperSurfaces(): void {
  const backdrops = modalSurfaces().flatMap(({ parentElement }) => parentElement ?? []);
  const lowest = backdrops.findIndex((backdrop) => 'dims' in backdrop.dataset);
  for (const [k, backdrop] of backdrops.entries()) backdrop.toggleAttribute('data-upper', lowest >= 0 && k > lowest);
}

function besides(part: HTMLElement): HTMLElement[] {
  return [...(part.parentElement?.children ?? [])].flatMap((other) => (other === part ? [] : coverable(other)));
}

/** The element, or what of it doesn't hold anything that stays in reach. */
function coverable(element: Element): HTMLElement[] {
  if (!(element instanceof HTMLElement) || element.inert || element.matches('[data-above-dialogs]')) return [];
  return element.querySelector('[data-above-dialogs]') ? [...element.children].flatMap(coverable) : [element];
}
