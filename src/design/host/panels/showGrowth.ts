import type { MouseEvent } from 'react';

/** A section of a panel that a press makes longer scrolls into view: what opens or is added at the lower edge would go unseen. */
export function showGrowth({ target }: MouseEvent): void {
  const section = target instanceof Element && target.closest('button')?.closest('section');
  if (!section) return;
  const { offsetHeight } = section;
  requestAnimationFrame(() => {
    if (section.offsetHeight > offsetHeight) section.scrollIntoView({ block: 'nearest' });
  });
}
